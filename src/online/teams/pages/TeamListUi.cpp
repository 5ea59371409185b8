#include "online/teams/pages/TeamListUi.h"

#include "online/teams/pages/TeamRowView.h"

DESCRIBE(TeamListUi, loading, list, noResultsText, IsEmpty)

void TeamListUi::OnAwake() {
  list->RowNeeded.Add(this, [this](Ref<Object> row, int index) {
    row->Get<TeamRowView>()->SetData(Items[std::size_t(index)], loading);
  });
}

void TeamListUi::Show(NakamaTeamManager::Teams teams, TextKey ifNone) {
  Items = std::move(teams);
  noResultsText->Key = std::move(ifNone);
  if (IsLive()) Fill();
}

void TeamListUi::Fill() {
  list->Refill(int(Items.size()));
  noResultsText->object->SetActive(Items.empty());
}
