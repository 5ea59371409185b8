// A team as the game sees it, and what its player is in it.
#pragma once
#include "engine/Content.h"
#include "platform/gameserver/GameServerRecords.h"

enum class TeamUserRole {
  None = -1,
  SuperAdmin,  // has founded it
  Admin,       // may change it and answer who asks to join
  Member,
  JoinRequest,  // has asked to join
  Banned,
};
constexpr bool CanUpdateTeam(TeamUserRole role) {
  return role == TeamUserRole::SuperAdmin || role == TeamUserRole::Admin;
}
constexpr bool IsTeamMember(TeamUserRole role) { return CanUpdateTeam(role) || role == TeamUserRole::Member; }
constexpr bool IsAbove(TeamUserRole one, TeamUserRole other) {  // may promote, demote or remove him
  return CanUpdateTeam(one) && IsTeamMember(other) && one < other;
}
constexpr bool IsTeamCandidate(TeamUserRole role) { return role == TeamUserRole::JoinRequest; }
constexpr bool IsBanned(TeamUserRole role) { return role == TeamUserRole::Banned; }
constexpr bool IsNotInTeam(TeamUserRole role) { return role == TeamUserRole::None || IsBanned(role); }

struct NakamaTeam {
  static constexpr int TeamCapacity = 50;
  static constexpr int TeamMinLevelIncrement = 50;  // lowest levels go in such steps
  static constexpr int TeamNameMaxLength = 15, TeamDescMaxLength = 25;
  NakamaTeam() {}
  NakamaTeam(const NakamaApiGroup& group, TeamUserRole role);
  bool IsFull() const { return MemberCount == TeamCapacity; }
  std::string ToLogString() const;

  std::string Id, Name, Description;
  Sprite Icon;
  int IconIndex = 0;  // in TeamAvatarStorage; below zero for some whose number nobody has set
  int Score = 0;
  int MinLevel = 0;  // the lowest last level that may join
  int MemberCount = 0;
  bool IsOpen = false;  // who joins is a member at once
  TeamUserRole CurrentUserRole = TeamUserRole::None;
};
