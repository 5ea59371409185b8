#include "online/teams/pages/TeamListUi.h"

#include "online/teams/pages/TeamRowView.h"

DESCRIBE(TeamListUi, loading, list, noResults, textAtFirst, IsEmpty)

void TeamListUi::OnAwake() {
  Clear();
  list->RowNeeded.Add(this, [this](Ref<Object> row, int index) {
    row->Get<TeamRowView>()->SetData(Items[std::size_t(index)], loading);
  });
}

void TeamListUi::Show(NakamaTeamManager::Teams teams, TextKey ifNone) {
  Items = std::move(teams);
  noResults->GetInChildren<Label>()->Key = std::move(ifNone);
  if (IsLive()) Fill();
}

void TeamListUi::Fill() {
  list->Refill(int(Items.size()));
  noResults->SetActive(Items.empty() && noResults->GetInChildren<Label>()->Key);
}
