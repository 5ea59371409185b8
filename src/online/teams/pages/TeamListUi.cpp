/*
 * Keeps the teams in `Items` and lets the scroll list ask for each row's data by index. Show()
 * also works while the list is hidden: it only stores then, and OnEnabled() fills the list later.
 */
#include "online/teams/pages/TeamListUi.h"

#include "online/teams/pages/TeamRowView.h"

DESCRIBE(TeamListUi, loading, list, noResults, textAtFirst)

void TeamListUi::OnAwake() {
  Clear();
  list->RowNeeded.Add(this, [this](Ref<Object> row, int index) {
    row->Get<TeamRowView>()->SetData(Items[std::size_t(index)], loading);
  });
}

void TeamListUi::Show(std::optional<NakamaTeamManager::Teams> found, TextKey ifNone) {
  Items = found.value_or(NakamaTeamManager::Teams());
  // No value means that the request failed, an empty list that nothing was found.
  noResults->GetInChildren<Label>()->Key = found ? std::move(ifNone) : "Connection Failed";
  if (IsLive()) Fill();
}

Ref<Object> TeamListUi::SignWhileEmpty() {
  if (!Items.empty()) return {};
  // The empty key hides the text on why there are none while the sign shows.
  Show(NakamaTeamManager::Teams(), {});
  return loading;
}

void TeamListUi::Fill() {
  list->Refill(int(Items.size()));
  noResults->SetActive(Items.empty() && noResults->GetInChildren<Label>()->Key);
}
