#include "online/ranking/LeaderboardView.h"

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
  list->RowNeeded.Add(
      this, [this](Ref<Object> row, int index) { row->Get<LeaderboardRowView>()->Show(shown[index], index, type); });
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
void LeaderboardView::Refill(bool showsTop) {
  if (!IsLive()) return;  // a hidden list has no place for rows yet
  auto list = Get<ScrollList>();
  shown = DataSource();
  own = LeaderboardUi::OwnIndex(shown, type);
  list->Refill(int(shown.size()), showsTop ? 0 : -1);
  if (foot && own >= 0) list->Content()->Size.y += RoomBelowRows();
  ShowWhyEmpty();
  if (foot) ownRow->object->Parent()->SetActive(false);  // and shows anew what has changed
  FollowOwnRow();
}
// The last row can be scrolled to above the foot, or to where the foot has had the own one.
float LeaderboardView::RoomBelowRows() const {
  auto list = Get<ScrollList>();
  float height = foot->Area().Size().y, room = (height - list->RowHeight) / 2;
  float toOwnRow = float(list->Count() - own) * (list->RowHeight + list->Spacing) + room;
  return toOwnRow < Get<Frame>()->Area().Size().y ? room : height;
}

void LeaderboardView::OnUpdate() {
  ShowWhyEmpty();
  FollowOwnRow();
}
bool LeaderboardView::IsOwnRowInSight() const {
  auto row = Get<ScrollList>()->RowAt(own);
  if (!row) return false;
  auto middle = [](Frame& frame) { return frame.AreaOnScreen().Center().y; };
  float at = middle(*row->Get<Frame>());
  return at < Get<Frame>()->AreaOnScreen().max.y && at > middle(*foot) - 1;  // the foot's row goes over into this one
}
void LeaderboardView::FollowOwnRow() {
  if (!foot) return;
  auto copy = ownRow->object->Parent();
  bool isNeeded = own >= 0 && !IsOwnRowInSight();
  if (isNeeded && !copy->IsActive()) {
    copy->SetActive(true);
    ownRow->Show(shown[own], own, type);
  }
  copy->SetActive(isNeeded);
}

static bool IsAwaited() {
  auto root = NakamaInitializer::Instance;
  if (!root || root->IsMaintenanceMode || root->IsWithoutNetwork) return false;
  return !root->IsInitialized || root->LeaderboardManager->IsRefreshing();
}
void LeaderboardView::ShowWhyEmpty() {
  if (type == LeaderboardType::TeamPlayers) return;  // whoever brings them knows
  bool isEmpty = shown.empty(), isAwaited = isEmpty && IsAwaited();
  if (loading) loading->SetActive(isAwaited);
  if (!emptyText) return;
  emptyText->object->SetActive(isEmpty && !isAwaited);
  if (isEmpty && !isAwaited) emptyText->Key = WhyEmpty();
}
TextKey LeaderboardView::WhyEmpty() const {
  auto root = NakamaInitializer::Instance;
  if (!root || !root->IsPlayerOnline()) return "rankingOffline";
  auto* nobody = emptyTexts.Find(type);
  return root->LeaderboardManager->HasFailed() || !nobody ? "rankingUnread" : *nobody;
}
