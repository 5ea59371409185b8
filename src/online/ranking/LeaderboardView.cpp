/*
 * Shows one board in the ScrollList beside it, with the player's own place at the foot. A change
 * of list, or news from the manager, goes through Refill, which copies the source into shown; the
 * rows, the own row and the check for an empty list read that copy. OnUpdate repeats this check,
 * because a refresh can begin or fail without a refill.
 */
#include "online/ranking/LeaderboardView.h"

#include "online/backend/NakamaInitializer.h"
#include "online/ranking/LeaderboardRowView.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/ranking/PinnedOwnRow.h"

DESCRIBE(LeaderboardViewStyle, colorLocalityActive, colorLocalityInactive, textActive, textInactive, outlineActive,
         outlineInactive)
DESCRIBE(LeaderboardView, type, _locality, worldButtonBackground, localButtonBackground, style, emptyTexts, emptyText,
         loading, ownRow, foot, DataSource, UpdateView)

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
  // Rows are drawn by index out of shown, so Refill assigns shown before it refills the list.
  list->RowNeeded.Add(
      this, [this](Ref<Object> row, int index) { row->Get<LeaderboardRowView>()->Show(shown[index], index, type); });
  NakamaLeaderboardManager::OnLeaderboardsUpdated.Add(this, &LeaderboardView::UpdateView);
  UpdateStyle();
  UpdateView();
}

// --- which list
void LeaderboardView::UpdateData(LeaderboardType newType, LeaderboardLocality locality) {
  // Choosing the list that is already there neither scrolls it to its top nor raises Switched.
  if (type == newType && _locality == locality) return;
  type = newType;
  _locality = locality;
  UpdateStyle();
  Refill(true);
}
void LeaderboardView::UpdateDataForTeamPlayers(LeaderboardRecords records) {
  CustomDataSource = std::move(records);
  // New records for a list that already shows team players keep its scroll position; coming from a
  // board, it starts at the top.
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
  list->Refill(int(shown.size()), showsTop ? 0 : -1);
  ShowWhyEmpty();
  if (!foot) return;
  // Index is set even when it is -1, so that PinnedOwnRow hides its copies once the player isn't
  // in the list.
  int own = Get<PinnedOwnRow>()->Index = LeaderboardUi::OwnIndex(shown, type);
  if (own < 0) return;
  list->Content()->Size.y += RoomBelowRows(own);
  ownRow->Show(shown[own], own, type);
}
// The last row can be scrolled to above the foot, or to where the foot has had the own one.
float LeaderboardView::RoomBelowRows(int own) const {
  auto list = Get<ScrollList>();
  float height = foot->Area().Size().y, room = (height - list->RowHeight) / 2;
  // From the top of the own row to the end of the content. With rows of 100, spacing 10, a foot of
  // 140 and 50 rows, own 45 gives 5 * 110 + 20 = 570: in a frame of 800 the own row is in sight at
  // the end, so 20 is enough. Own 10 gives 4420, and the whole 140 is needed.
  float toOwnRow = float(list->Count() - own) * (list->RowHeight + list->Spacing) + room;
  return toOwnRow < Get<Frame>()->Area().Size().y ? room : height;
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
  // A failed refresh outranks the text of the type, since an empty list then says nothing about
  // the board.
  auto* nobody = emptyTexts.Find(type);
  return root->LeaderboardManager->HasFailed() || !nobody ? "rankingUnread" : *nobody;
}
