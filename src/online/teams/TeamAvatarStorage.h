// The emblems that teams can have, in their order: a team keeps the number of its own. Every number means one.
#pragma once
#include "engine/Content.h"

class TeamAvatarStorage {
 public:
  std::vector<Sprite> avatars;

  static const TeamAvatarStorage& Instance();
  int Count() const { return int(avatars.size()); }
  Sprite Item(int index) const;         // goes round, also below zero
  int GetValidIndex(int number) const;  // within the emblems, below zero if `number` is
};
