/*
 * Turns the managers' lists into entries, each with its own position, and gives row objects only
 * to those in sight. UpdateChatRows rebuilds the entries and frees the rows; ShowRows, which also
 * runs on each late update, hands free rows to entries that have scrolled into view. Rows point to
 * entries by index, so the indices have to be reset whenever the entries are rebuilt.
 */
#include "online/teams/pages/TeamChatUi.h"

#include "engine/Input.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaFreePlayManager.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/teams/pages/FreePlayRequestUi.h"
#include "online/teams/pages/JoinRequestUi.h"

DESCRIBE(ChatUiGroup)
DESCRIBE(ChatUiMember, option)
DESCRIBE(TeamChatUi, rowTemplate, view, contentParent, Nothing, Heights, Spacing, UpdateChatRows)

void TeamChatUi::OnEnabled() {
  // A name that could not be learnt gets another try each time the chat is opened.
  namesAskedFor.clear();
  NakamaFreePlayManager::FreePlayRequestsChanged.Add(this, &TeamChatUi::UpdateChatRows);
  NakamaTeamManager::JoinRequestsChanged.Add(this, &TeamChatUi::UpdateChatRows);
  NakamaTeamManager::TeamChanged.Add(this, &TeamChatUi::UpdateChatRows);
  auto root = NakamaInitializer::Instance;
  if (root->IsInitialized) root->TeamManager->RefreshJoinRequestsAsync().Forget();  // some may have been missed
  UpdateChatRows();
}

// --- what there is to show
std::vector<FreePlayRequest> TeamChatUi::ReorderFreePlayRequests(std::vector<FreePlayRequest> requests,
                                                                 const std::string& ownId) {
  std::erase_if(requests, [](auto& request) { return request.IsFull(); });
  auto own = std::ranges::find(requests, ownId, &FreePlayRequest::ownerId);
  // A swap, not a shift: A, own, B, C becomes A, C, B, own.
  if (own != requests.end()) std::swap(*own, requests.back());
  return requests;
}

void TeamChatUi::Add(Entry entry) {
  constexpr std::size_t most = 60;
  // What comes after the sixtieth entry is dropped. Join requests are added last, so they are the
  // first to be missing.
  if (entries.size() >= most) return;
  // After two rows 100 pixels high and with a Spacing of 8, the third entry starts at 216.
  if (!entries.empty()) entry.top = entries.back().top + Heights[entries.back().kind] + Spacing;
  entries.push_back(std::move(entry));
}

void TeamChatUi::UpdateChatRows() {
  auto root = NakamaInitializer::Instance;
  entries.clear();
  if (root->IsInitialized) {
    auto ownId = NakamaSessionProvider::UserId();
    for (auto& request : ReorderFreePlayRequests(root->FreePlayManager->RequestsInTeam(), ownId))
      Add({ChatRowOptions::FreePlayRequest, request, {}});
    // The player's own request, if there is one, was put last, so looking at the back is enough.
    // It is copied because Add may move the entries in memory while the loop below still reads the
    // helper ids.
    auto own = entries.empty() ? FreePlayRequest() : entries.back().request;
    if (own.ownerId == ownId)
      for (auto& helper : own.helperIds) Add({ChatRowOptions::TeamNotification, {}, {helper, "", ""}});
    for (auto& candidate : root->TeamManager->JoinRequests()) Add({ChatRowOptions::JoinRequest, {}, candidate});
  }
  float height = entries.empty() ? 0 : entries.back().top + Heights[entries.back().kind];
  static constexpr float roomBelow = 60;  // so that the last one can be scrolled well into sight
  contentParent->Size.y = height + roomBelow;
  Nothing->SetActive(entries.empty());
  // Without this a row whose index is still in sight would count as filled and keep the data of
  // the old entry.
  for (auto& row : rows) row.index = -1;
  ShowRows();
  Pointer::TapIsAnswered();  // somebody else may be where the player has just tapped
}

// --- the rows that are in sight
void TeamChatUi::ShowRows() {
  Area seen = view->Get<Frame>()->Area();
  float first = contentParent->object->LocalPosition().y + contentParent->Area().max.y;
  auto isSeen = [&](int index) {
    if (index < 0 || index >= int(entries.size())) return false;
    auto& entry = entries[std::size_t(index)];
    // Tops count downwards and y upwards. If the view reaches from -400 to 400 and `first` is 500,
    // a row 100 high with top 0 ends at 400 and is just out of sight, while one with top 108 spans
    // 392 to 292 and is seen.
    float top = first - entry.top;
    return top > seen.min.y && top - Heights[entry.kind] < seen.max.y;
  };
  // Freed before the loop below looks for rows, so that scrolling reuses them and a new one is
  // created only when none is free.
  for (auto& row : rows)
    if (!isSeen(row.index)) row.index = -1;
  for (int index = 0; index < int(entries.size()); ++index) {
    if (!isSeen(index) || std::ranges::count(rows, index, &Row::index)) continue;
    auto free = std::ranges::find_if(rows, [](auto& row) { return row.index < 0; });
    if (free == rows.end()) free = rows.insert(free, {rowTemplate.Create({}, contentParent->object), -1});
    free->index = index;
    Fill(free->object, entries[std::size_t(index)]);
  }
  for (auto& row : rows) row.object->SetActive(row.index >= 0);
}

void TeamChatUi::Fill(Ref<Object> row, const Entry& entry) {
  row->SetActive(true);
  auto frame = row->Get<Frame>();
  frame->Offset.y = -entry.top;
  frame->Size.y = Heights[entry.kind];
  auto group = row->Get<ChatUiGroup>();
  group->EnableSingleMember(entry.kind);
  switch (entry.kind) {
    case ChatRowOptions::FreePlayRequest:
      return group->ActiveMember->Get<FreePlayRequestUi>()->SetData(entry.request);
    case ChatRowOptions::JoinRequest:
      return group->ActiveMember->Get<JoinRequestUi>()->SetData(entry.person);
    case ChatRowOptions::TeamNotification:
      group->ActiveMember->GetInChildren<Label>()->Text = NameOf(entry.person.Id);
  }
}

Ref<Object> TeamChatUi::RowOf(const std::string& asker) const {
  for (auto& row : rows) {
    if (row.index < 0) continue;
    auto& entry = entries[std::size_t(row.index)];
    bool wantsToJoin = entry.kind == ChatRowOptions::JoinRequest;
    // A notification has its helper in `person` too. Going by the kind keeps him from being taken
    // for someone who asks.
    if ((wantsToJoin ? entry.person.Id : entry.request.ownerId) == asker) return row.object;
  }
  return {};
}

// --- names
std::string TeamChatUi::NameOf(const std::string& userId) {
  auto* known = NakamaTeamManager::DisplayNameCache.Find(userId);
  // Noted before the request goes out. Otherwise each refill of the row would ask for the same
  // name again.
  if (!known && std::ranges::count(namesAskedFor, userId) == 0) {
    namesAskedFor.push_back(userId);
    LearnName(userId).Forget();
  }
  return known && !known->empty() ? *known : Texts::Get("aPlayer");
}

// The id is taken by value, since the caller's string may be gone before the answer comes.
Task<> TeamChatUi::LearnName(std::string userId) {
  auto name = co_await NakamaInitializer::Instance->TeamManager->GetDisplayNameAsync(userId);
  // The rebuild makes NameOf look into the cache again. With an empty answer the rows stay as they
  // are.
  if (!name.empty()) UpdateChatRows();
}
