// Invented standings, for those who try the window.
#include "engine/Time.h"
#include "foundation/time/Clock.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/tournament/NakamaTeamTournamentManager.h"

using Manager = NakamaTeamTournamentManager;

static TumbixLeaderboardRecord MakeRecord(int place, int stars, const char* name) {
  TumbixLeaderboardRecord record;
  record.Rank = std::to_string(place);
  record.Score = std::to_string(stars);
  record.Subscore = "0";
  // The name is itself the pattern: "Team#{0}" at place 3 becomes "Team#3".
  record.Username = Format(name, place);
  record.OwnerId = Format("{0}-{1}", place, Random::Range(0, 1 << 30));  // nobody's
  return record;
}

// With mock data each call draws new standings, so a caller that needs the same rows twice has to
// keep the result. Without it the manager's own records are passed on, which may be null.
Manager::Records Manager::Fake::TournamentRecords() {
  auto& manager = *NakamaInitializer::Instance->TeamTournamentManager;
  if (!manager.UseMockData) return manager.TournamentRecords();
  auto records = std::make_shared<TeamTournamentRecords>();
  records->MyTeam = GetFakeMyTeamRecords();
  // The teams are made from the members' list, so that the own team's score is the sum of its
  // members' stars.
  records->Tournament = GetFakeTournamentRecords(records->MyTeam);
  return records;
}
DateTime Manager::Fake::TournamentEnd() {
  auto& manager = *NakamaInitializer::Instance->TeamTournamentManager;
  if (!manager.UseMockData) return manager.IsInTournament() ? manager.TournamentEndTime() : DateTime();
  // An empty DateTime means that no end has been drawn yet. The drawn one is kept in the manager,
  // because a countdown asks again and again and has to get the same end.
  if (manager.mockEnd == DateTime()) manager.mockEnd = Clock::UtcNow() + TimeSpan::Hours(Random::Range(8, 48));
  return manager.mockEnd;
}

static std::vector<int> FromHighToLow(std::vector<int> stars) {
  std::ranges::sort(stars, std::greater());
  return stars;
}

LeaderboardRecords Manager::Fake::GetFakeMyTeamRecords() {
  std::vector<int> stars(Random::Range(11, 51));
  // Draws below zero become 0, so that members without stars turn up more often than those with a
  // given number.
  for (int& each : stars) each = std::max(0, Random::Range(-8, 32));
  LeaderboardRecords members;
  for (int each : FromHighToLow(stars)) members.push_back(MakeRecord(int(members.size()) + 1, each, "TeamMember#{0}"));
  // Only the name and the id change. The row keeps its place and stars, so the list stays sorted.
  auto& own = members[Random::Range(0, int(members.size()))];
  own.Username = NakamaSessionProvider::DisplayName();
  own.OwnerId = NakamaSessionProvider::UserId();
  return members;
}

LeaderboardRecords Manager::Fake::GetFakeTournamentRecords(const LeaderboardRecords& myTeam) {
  int total = 0;
  for (auto& member : myTeam) total += member.Level();
  // One fewer than the number of teams, as the own total is added before sorting.
  std::vector<int> stars(Random::Range(10, 20) - 1);
  for (int& each : stars) each = Random::Range(0, 501);
  stars.push_back(total);
  LeaderboardRecords teams;
  for (int each : FromHighToLow(stars)) teams.push_back(MakeRecord(int(teams.size()) + 1, each, "Team#{0}"));
  if (auto team = NakamaTeamManager::CurrentUserTeam()) {
    // A row with this total exists, as it was put in above. If another team drew the same number,
    // the first of them becomes the own one. Without a team the row keeps its invented name.
    auto own = std::ranges::find(teams, total, &TumbixLeaderboardRecord::Level);
    own->Username = team->Name;
    own->OwnerId = team->Id;
  }
  return teams;
}
