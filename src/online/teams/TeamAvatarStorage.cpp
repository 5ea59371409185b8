/*
 * Gives the emblem for a number, which goes round in both directions.
 */
#include "online/teams/TeamAvatarStorage.h"

#include "engine/Describe.h"

DESCRIBE(TeamAvatarStorage, avatars)

static const Table<TeamAvatarStorage> emblems{"online/teams/Emblems.json"};

const TeamAvatarStorage& TeamAvatarStorage::Instance() { return *emblems; }

// The remainder keeps its sign: of 10 emblems, 23 gives 3 and -3 stays -3, which Item turns into
// 7.
int TeamAvatarStorage::GetValidIndex(int number) const { return avatars.empty() ? 0 : number % Count(); }
Sprite TeamAvatarStorage::Item(int index) const {
  if (avatars.empty()) return {};
  int valid = GetValidIndex(index);
  return avatars[valid < 0 ? valid + Count() : valid];
}
