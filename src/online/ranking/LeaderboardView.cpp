#include "online/ranking/LeaderboardView.h"

#include "foundation/common/InternetConnectionListener.h"
#include "online/backend/NakamaInitializer.h"
#include "online/ranking/LeaderboardRowView.h"
#include "online/ranking/NakamaLeaderboardManager.h"

DESCRIBE(LeaderboardViewStyle, colorLocalityActive, colorLocalityInactive, textActive, textInactive, outlineActive,
         outlineInactive)
DESCRIBE(LeaderboardView, type, _locality, worldButtonBackground, localButtonBackground, style, emptyTexts, emptyText,
         loading, ownRow, foot, own, DataSource, UpdateView)

const LeaderboardRecords& LeaderboardView::DataSource() const {
  using Boards = NakamaLeaderboardManager;
  bool isLocal = _locality == LeaderboardLocality::Local;
  switch (type) {
    case LeaderboardType::Players:
      return isLocal ? Boards::PlayersLocalLeaderboard() : Boards::PlayersGlobalLeaderboard();
    case LeaderboardType::Teams:
      return isLocal ? Boards::TeamsLocalLeaderboard() : Boards::TeamsGlobalLeaderboard();
    case LeaderboardType::Friends:
      return Boards::FriendsLeaderboard();
    case LeaderboardType::TeamPlayers:
      break;
  }
  return CustomDataSource;
}

void LeaderboardView::OnEnabled() {
  auto list = Get<ScrollList>();
  list->RowNeeded.Add(this, [this](Ref<Object> row, int index) {
    row->Get<LeaderboardRowView>()->Show(DataSource()[index], index, type);
  });
  NakamaLeaderboardManager::OnLeaderboardsUpdated.Add(this, &LeaderboardView::UpdateView);
  UpdateStyle();
  UpdateView();
}

// --- which list
void LeaderboardView::UpdateData(LeaderboardType newType, LeaderboardLocality locality) {
  if (type == newType && _locality == locality) return;
  type = newType;
  _locality = locality;
  UpdateStyle();
  Refill(true);
}
void LeaderboardView::UpdateDataForTeamPlayers(LeaderboardRecords records) {
  CustomDataSource = std::move(records);
  bool isOther = std::exchange(type, LeaderboardType::TeamPlayers) != LeaderboardType::TeamPlayers;
  Refill(isOther);
}
void LeaderboardView::UpdateStyle() {
  bool isLocal = _locality == LeaderboardLocality::Local;
  auto tint = [&](Ref<Picture> button, bool isActive) {
    if (!button) return;
    button->Color = isActive ? style.colorLocalityActive : style.colorLocalityInactive;
    auto text = button->object->GetInChildren<Label>();
    text->Color = isActive ? style.textActive : style.textInactive;
    text->Outline = isActive ? style.outlineActive : style.outlineInactive;
  };
  tint(worldButtonBackground, !isLocal);
  tint(localButtonBackground, isLocal);
  Switched.Raise();
}

// --- its rows
float LeaderboardView::Hidden() const {  // pixels that can be scrolled
  auto list = Get<ScrollList>();
  auto content = list->Content();
  return content ? std::max(0.0f, content->Area().Size().y - Get<Frame>()->Area().Size().y) : 0;
}
void LeaderboardView::Refill(bool showsTop) {
  if (!IsLive()) return;  // a hidden list has no place for rows yet
  auto list = Get<ScrollList>();
  float scrolled = showsTop ? 0 : (1 - list->Position().y) * Hidden();
  own = OwnIndex();
  list->Refill(int(DataSource().size()));
  // The last row can be scrolled to above the foot.
  if (foot && own >= 0) list->Content()->Size.y += foot->Area().Size().y;
  if (float hidden = Hidden(); hidden > 0) list->SetPosition({0, 1 - std::min(scrolled / hidden, 1.0f)});
  ShowWhyEmpty();
  if (foot) ownRow->object->Parent()->SetActive(false);  // and shows anew what has changed
  FollowOwnRow();
}
int LeaderboardView::OwnIndex() const {
  auto& records = DataSource();
  auto found = std::ranges::find_if(records, [&](auto& record) { return LeaderboardUi::IsOwner(record, type); });
  return found == records.end() ? -1 : int(found - records.begin());
}

void LeaderboardView::OnUpdate() {
  ShowWhyEmpty();
  FollowOwnRow();
}
bool LeaderboardView::IsOwnRowInSight() const {
  auto row = Get<ScrollList>()->RowAt(own);
  if (!row) return false;
  auto place = row->Get<Frame>()->AreaOnScreen();
  float middle = (place.min.y + place.max.y) / 2;
  return middle < Get<Frame>()->AreaOnScreen().max.y && middle > foot->AreaOnScreen().max.y;
}
void LeaderboardView::FollowOwnRow() {
  if (!foot) return;
  auto shown = ownRow->object->Parent();
  bool isNeeded = own >= 0 && !IsOwnRowInSight();
  if (isNeeded && !shown->IsActive()) {
    shown->SetActive(true);
    ownRow->Show(DataSource()[own], own, type);
  }
  shown->SetActive(isNeeded);
}

static bool IsAwaited() {
  auto root = NakamaInitializer::Instance;
  if (!root || root->IsMaintenanceMode) return false;
  return !root->IsInitialized || root->LeaderboardManager->IsRefreshing();
}
void LeaderboardView::ShowWhyEmpty() {
  bool isEmpty = DataSource().empty(), isAwaited = isEmpty && IsAwaited();
  IsAnyLeaderboardUpdatedOnce |= !isEmpty;
  if (loading) loading->SetActive(isAwaited && !IsAnyLeaderboardUpdatedOnce);
  if (!emptyText) return;
  emptyText->object->SetActive(isEmpty && !isAwaited);
  auto* why = emptyTexts.Find(type);
  emptyText->Key = InternetConnectionListener::IsOnline() && why ? *why : TextKey("rankingOffline");
}
