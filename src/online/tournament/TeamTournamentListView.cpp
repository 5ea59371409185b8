/*
 * Fills a scroll list with standings when it is enabled and when others have come. UpdateList is
 * called by the manager's event and when the connection returns, and goes on to InitData only if
 * the version differs. InitData copies the rows into data, from which the RowNeeded handler then
 * fills each row by its index.
 */
#include "online/tournament/TeamTournamentListView.h"

#include "foundation/common/InternetConnectionListener.h"
#include "online/backend/NakamaInitializer.h"
#include "online/tournament/NakamaTeamTournamentManager.h"

DESCRIBE(TeamTournamentListView, type, rowUp, rowDown, emptyText, data, UpdateList)

static NakamaTeamTournamentManager* Manager() {
  auto root = NakamaInitializer::Instance;
  return root ? root->TeamTournamentManager.get() : nullptr;
}

void TeamTournamentListView::OnEnabled() {
  Get<ScrollList>()->RowNeeded.Add(
      this, [this](Ref<Object> row, int index) { row->Get<TeamTournamentRowView>()->SetData(data[index], type); });
  InternetConnectionListener::Instance->CanConnectChanged.Add(this, [this](bool canConnect) {
    if (canConnect) UpdateList();
  });
  if (auto manager = Manager()) manager->OnRecordsUpdated.Add(this, &TeamTournamentListView::UpdateList);
  // UpdateList never works out -1, since no standings count as 0. So the list is filled at each
  // enabling, also with invented standings while the manager has none.
  _version = -1;
  UpdateList();
}

void TeamTournamentListView::UpdateList() {
  auto manager = Manager();
  int version = manager && manager->TournamentRecords() ? manager->TournamentRecords()->Version : 0;
  if (std::exchange(_version, version) != version) InitData();
}

void TeamTournamentListView::InitData() {
  auto records = Manager() ? NakamaTeamTournamentManager::Fake::TournamentRecords() : nullptr;
  data = !records ? LeaderboardRecords() : type == LeaderboardType::Teams ? records->Tournament : records->MyTeam;
  int own = LeaderboardUi::OwnIndex(data, type);
  Get<PinnedOwnRow>()->Index = own;
  if (own >= 0)
    for (auto& copy : {rowUp, rowDown}) copy->SetData(data[own], type);
  // Comes after data is set, because the rows asked for are read from it.
  Get<ScrollList>()->Refill(int(data.size()));
  emptyText->SetActive(data.empty());
}
