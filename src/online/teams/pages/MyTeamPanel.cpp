/*
 * Reads the team's members into a list when the panel opens and when the team or its info changes.
 * Opening is throttled, while the two events call UpdateMyTeamAsync directly. Where updates
 * overlap, the number each one takes from `updates` lets only the latest show its result.
 */
#include "online/teams/pages/MyTeamPanel.h"

#include "app/popups/Busy.h"
#include "online/backend/NakamaInitializer.h"
#include "online/ranking/LeaderboardView.h"
#include "online/teams/NakamaTeamManager.h"

DESCRIBE(MyTeamPanel, teamPlayersLeaderboard, loading, unread, updateThrottle, UpdateMyTeamThrottled)

void MyTeamPanel::OnStart() {
  NakamaTeamManager::TeamChanged.Add(this, [this] {
    teamPlayersLeaderboard->UpdateDataForTeamPlayers({});  // those of the team before
    UpdateMyTeamAsync().Forget();
  });
  NakamaTeamManager::TeamInfoChanged.Add(this, [this] { UpdateMyTeamAsync().Forget(); });
}

void MyTeamPanel::UpdateMyTeamThrottled() {
  double now = Time::Real();
  auto team = NakamaTeamManager::CurrentUserTeam();
  // At the default of 10, opening again after 4 seconds reads nothing, unless the team is another
  // one.
  if (team && team->Id == listed && now - _lastUpdate < updateThrottle) return;
  _lastUpdate = now;
  UpdateMyTeamAsync().Forget();
}

Task<> MyTeamPanel::UpdateMyTeamAsync() {
  auto team = NakamaTeamManager::CurrentUserTeam();
  if (!team || !IsTeamMember(team->CurrentUserRole)) co_return;
  int update = ++updates;
  // Clearing before the wait also leaves the list empty, which makes the loading sign appear.
  if (std::exchange(listed, team->Id) != team->Id) teamPlayersLeaderboard->UpdateDataForTeamPlayers({});
  unread->SetActive(false);
  Busy busy(teamPlayersLeaderboard->DataSource().empty() ? loading : nullptr);
  auto details = co_await NakamaInitializer::Instance->TeamManager->GetTeamDetailsAsync(team);
  if (update != updates) co_return;
  // A failed reading keeps the rows but resets the throttle, so the next opening tries again at
  // once.
  if (details) teamPlayersLeaderboard->UpdateDataForTeamPlayers(details->MemberRecords);
  else _lastUpdate = never;
  unread->SetActive(teamPlayersLeaderboard->DataSource().empty());
}
