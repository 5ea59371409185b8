// Somebody who has asked to join a closed team.
#pragma once
#include <string>

struct TeamCandidate {
  TeamCandidate() {}
  TeamCandidate(std::string id, std::string displayName, std::string teamId)
      : Id(std::move(id)), DisplayName(std::move(displayName)), TeamId(std::move(teamId)) {}
  std::string Id;
  std::string DisplayName;  // "" until it is known, and for who has none
  std::string TeamId;
};
