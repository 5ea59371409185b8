/*
 * Turns a group record from the server into the team that the game shows. What can't be read in it
 * gets a stand-by value, so that one odd group doesn't spoil a whole list.
 */
#include "online/teams/NakamaTeam.h"

#include "engine/Log.h"
#include "engine/ReadNumber.h"
#include "engine/Time.h"
#include "online/teams/TeamAvatarStorage.h"

struct NakamaTeamMetadata {  // JSON beside the group
  int score = 0, min_level = 0;
};
DESCRIBE(NakamaTeamMetadata, score, min_level)
DESCRIBE(NakamaTeam, Id, Name, Description, Icon, IconIndex, Score, MinLevel, MemberCount, IsOpen, CurrentUserRole)

static NakamaTeamMetadata ReadMetadata(const std::string& json) try {
  // Broken JSON counts as none: score 0 and lowest level 0.
  return FromJson<NakamaTeamMetadata>(json);
} catch (const std::exception&) {
  return {};
}

NakamaTeam::NakamaTeam(const NakamaApiGroup& group, TeamUserRole role)
    : Id(group.Id),
      Name(group.Name),
      Description(group.Description),
      MemberCount(group.EdgeCount),
      IsOpen(group.Open),
      CurrentUserRole(role) {
  // Without a readable number the name's hash chooses, so the same name gets the same emblem
  // again. It may be below zero: with 12 emblems, -5 stays -5 as IconIndex, and Item shows the one
  // at 7.
  auto emblem = ReadNumber<int>(group.AvatarUrl).value_or(int(HashOf(group.Name)));
  IconIndex = TeamAvatarStorage::Instance().GetValidIndex(emblem);
  Icon = TeamAvatarStorage::Instance().Item(IconIndex);
  auto metadata = ReadMetadata(group.Metadata);
  Score = metadata.score;
  MinLevel = metadata.min_level;
}

std::string NakamaTeam::ToLogString() const {
  return Format("Team(Id={0} Name={1} CurrentUserRole={2} Score={3} MemberCount={4} MinLevel={5} IsOpen={6})", Id, Name,
                CurrentUserRole, Score, MemberCount, MinLevel, IsOpen);
}
