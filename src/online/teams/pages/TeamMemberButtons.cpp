// What a team's leaders do to its members, and leaving it: a button on a member's row offers it, a window asks once
// more, and then the server is told. What doesn't work is said, and can be tried again.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/ConfirmPopup.h"
#include "app/popups/WindowManager.h"
#include "engine/Input.h"
#include "online/backend/NakamaInitializer.h"
#include "online/ranking/LeaderboardPlayerDataContainer.h"
#include "online/ranking/LeaderboardSelection.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/teams/pages/SayOver.h"
#include "online/teams/pages/TeamPopoverBehaviour.h"

// --- what is offered
static Template PopoverFor(TeamUserRole own, TeamUserRole member) {
  // A SuperAdmin can demote an Admin and promote a plain member, and an Admin can remove a plain
  // member. Any other pair, such as an Admin on another Admin, gets an empty template and so no
  // bubble.
  auto& windows = *WindowManager::Instance;
  bool isPlainMember = member == TeamUserRole::Member;
  if (own == TeamUserRole::SuperAdmin && member == TeamUserRole::Admin) return windows.teamPopoverDemoteTemplate;
  if (own == TeamUserRole::SuperAdmin && isPlainMember) return windows.teamPopoverPromoteTemplate;
  if (own == TeamUserRole::Admin && isPlainMember) return windows.teamPopoverRemoveTemplate;
  return {};
}

static auto showPopover = Pressed(Buttons::Button_ShowTeamPopover).Always([](Ref<Object> button) {
  auto& windows = *WindowManager::Instance;
  // The old bubble goes first, so that there is one at a time.
  if (windows.teamPopoverCurrent) windows.teamPopoverCurrent->Destroy();
  auto row = button->GetInParents<LeaderboardPlayerDataContainer>();
  // The choice outlives the bubble: the questions take the name from it and the deeds the id. A
  // button outside a member's row clears it, and then neither does anything.
  LeaderboardSelection::SelectedRecord = row ? std::optional(row->Data) : std::nullopt;
  auto popover = row ? PopoverFor(NakamaTeamManager::CurrentUserRole(), row->Data.Role) : Template();
  if (!popover) return;
  // It is created inside the team panel before it is placed, since PlaceOver() measures against
  // its parent.
  windows.teamPopoverCurrent = popover.Create({}, windows.teamPanel);
  windows.teamPopoverCurrent->Get<TeamPopoverBehaviour>()->PlaceOver(button);
});

// --- the question
static Connection Asks(Buttons button, ConfirmationType question) {
  return Pressed(button).Always([question](Ref<Object>) {
    auto& member = LeaderboardSelection::SelectedRecord;
    if (member) ButtonListenerManager::ShowConfirmPopup(question, member->Username);
  });
}
static auto promote = Asks(Buttons::Button_PromoteTeamMember, ConfirmationType::TeamPromote);
static auto demote = Asks(Buttons::Button_DemoteTeamMember, ConfirmationType::TeamDemote);
// Removing takes two questions: the first one's confirm button opens the second, and only that
// one's button starts BanMemberAsync().
static auto removeMember = Asks(Buttons::Button_RemoveTeamMember, ConfirmationType::TeamRemove1Of2);
static auto removeAgain = Asks(Buttons::Button_RemoveTeamMemberConfirmed1Of2, ConfirmationType::TeamRemove2Of2);
static auto isAnswered = Pressed(Buttons::Button_RemoveTeamMemberConfirmed1Of2).Always([](Ref<Object>) {
  Pointer::TapIsAnswered();  // the same button asks again: a second tap at once is no answer to that
});
static auto leave = Pressed(Buttons::Button_LeaveTeam).Always([](Ref<Object>) {
  auto team = NakamaTeamManager::CurrentUserTeam();
  if (!team) return;
  ButtonListenerManager::ShowConfirmPopup(ConfirmationType::TeamLeave, team->Name);
  // For a candidate the question just opened gets other texts, as he withdraws his request. The
  // confirm button then leads to the same Leave().
  if (IsTeamCandidate(team->CurrentUserRole))
    WindowManager::Instance->confirmPopup->Get<ConfirmPopup>()->UpdateTexts("withdrawTitle", "withdrawText",
                                                                            team->Name);
});

// --- the deed
static Task<> Finish(Task<TeamMemberResult> deed, Ref<Object> alsoCloses) {
  // The common course of all confirmed deeds. The question's buttons are off while the server
  // works. A failure leaves the question open with its buttons on again, so that the player can
  // retry; Gone and OutOfReach are explained and then close it, since asking again wouldn't help.
  auto& windows = *WindowManager::Instance;
  auto question = windows.confirmPopup->Get<ConfirmPopup>();
  int turn = question->waiting.Begin();
  question->ToggleButtons(false);
  auto result = co_await deed;
  bool isAsked = question->waiting.End(turn);  // else the player has closed the question meanwhile
  // Stands before the check of `isAsked`, so that after a successful leave the team's window
  // closes even if the player has closed the question in the meantime.
  if (alsoCloses && result == TeamMemberResult::Done) windows.CloseWindow(alsoCloses);
  if (!isAsked) co_return;
  question->ToggleButtons(true);
  if (result == TeamMemberResult::Failed) co_return SayOver(question->object, "Connection Failed");
  if (result == TeamMemberResult::Gone) SayOver(question->object, "memberHasLeft");
  if (result == TeamMemberResult::OutOfReach) SayOver(question->object, "memberHasOtherRank");
  if (alsoCloses) windows.CloseWindow(alsoCloses);
  windows.CloseWindow(question->object);
}
static auto closed = Closed(Popups::Popup_Confirm).Always([](Ref<Object> window, WindowEnd) {
  if (!window) return;
  // This makes End(turn) false in Finish(), which then leaves the question alone. The buttons are
  // turned on here because the same window serves the next question.
  window->Get<ConfirmPopup>()->waiting.GiveUp();
  window->Get<ConfirmPopup>()->ToggleButtons(true);
});

// A change in the team can make an open question pointless, so it is closed. One whose deed is
// under way is left to Finish(), which still has to report the result in it.
static auto isOutdated = NakamaTeamManager::TeamChanged.Always([] {
  auto windows = WindowManager::Instance;
  if (!windows || !windows->confirmPopup) return;
  auto question = windows->confirmPopup->Get<ConfirmPopup>();
  if (!question->waiting.IsOn()) windows->CloseWindow(question->object);
});

// Ties a confirm button to a method of the team manager. The member is looked up at the press, not
// when the button is connected, and the empty second argument of Finish() means that no window
// closes besides the question.
static Connection Does(Buttons button, Task<TeamMemberResult> (NakamaTeamManager::*deed)(std::string id)) {
  return Pressed(button).Always([deed](Ref<Object>) {
    auto& member = LeaderboardSelection::SelectedRecord;
    auto root = NakamaInitializer::Instance;
    if (member && root->IsInitialized) Finish((*root->TeamManager.*deed)(member->OwnerId), {}).Forget();
  });
}
static auto doPromote = Does(Buttons::Button_PromoteTeamMemberConfirmed, &NakamaTeamManager::PromoteMemberAsync);
static auto doDemote = Does(Buttons::Button_DemoteTeamMemberConfirmed, &NakamaTeamManager::DemoteMemberAsync);
static auto doRemove = Does(Buttons::Button_RemoveTeamMemberConfirmed2Of2, &NakamaTeamManager::BanMemberAsync);
static Task<TeamMemberResult> Leave() {
  bool isDone = co_await NakamaInitializer::Instance->TeamManager->LeaveTeamAsync();
  // A failed request still counts as done if the player has no team any more, for example because
  // he was removed while the question was open.
  bool isOut = isDone || !NakamaTeamManager::CurrentUserTeam();
  co_return isOut ? TeamMemberResult::Done : TeamMemberResult::Failed;
}
static auto doLeave = Pressed(Buttons::Button_LeaveTeamConfirmed).Always([](Ref<Object>) {
  auto root = NakamaInitializer::Instance;
  if (root->IsInitialized) Finish(Leave(), WindowManager::Instance->teamInfoPopup).Forget();
});
