// The window in which a team's leaders change it. What they have chosen stays while the emblems lie over it.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/Waiting.h"
#include "app/popups/WindowManager.h"
#include "online/backend/NakamaInitializer.h"
#include "online/teams/pages/SayOver.h"
#include "online/teams/pages/TeamForm.h"

// `before` has two roles: it is the state that Change() compares the form with, and the mark that
// the window is in use. The first OnShown() sets it and fills the form, later ones find it set and
// only check the player's role, and Forget() clears it once the window has closed.
class TeamEditUi : public PopupEnums {
 public:
  Task<> UpdateTeamAsync() {
    if (waiting.IsOn() || !before) co_return;
    // The text field is ended first, because Change() reads the description from it.
    form->teamDescriptionInput->End();
    auto change = Change();
    // With nothing changed there is no request: the window just closes, as after a successful
    // save.
    if (IsEmpty(change)) co_return Close();
    int turn = waiting.Begin();
    auto result = co_await NakamaInitializer::Instance->TeamManager->UpdateTeamAsync(change);
    if (!waiting.End(turn)) co_return;  // the player has closed the window meanwhile
    if (result == TeamUpdateResult::Updated) Close();
    else SayOver(saveButton->object, ErrorFor(result, change));
  }
  void Forget() {
    // Giving up makes End(turn) false for a save still under way, so its late answer neither
    // closes the window nor shows an error in it. Clearing `before` lets the next OnShown() fill
    // the form afresh.
    waiting.GiveUp();
    before = nullptr;
  }

 private:
  using TeamChange = NakamaTeamManager::TeamChange;

  void OnShown() override {
    NakamaTeamManager::TeamChanged.Add(this, &TeamEditUi::CloseUnlessLeader);
    if (!before) {
      before = NakamaTeamManager::CurrentUserTeam();
      if (!before) return Close();
      nameText->Text = before->Name;
      form->Show(*before);
    }
    CloseUnlessLeader();  // he may have ceased to be one while the emblems were there
  }
  void CloseUnlessLeader() {
    if (!before) return;  // it is closing
    auto now = NakamaTeamManager::CurrentUserTeam();
    // The Id is compared too, so a player who is by now in another team can't go on with this
    // form, even if he leads that one.
    if (!now || now->Id != before->Id || !CanUpdateTeam(now->CurrentUserRole)) Close();
  }
  void Close() { WindowManager::Instance->CloseWindow(object); }

  // Holds only what differs from `before`; the rest stays unset. If just the minimum level went
  // from 10 to 20, MinLevel is 20 and the other three are empty. `before` must be set.
  TeamChange Change() const {
    TeamChange change;
    if (form->emblem->Index != before->IconIndex) change.Emblem = Format("{0}", form->emblem->Index);
    if (form->Description() != before->Description) change.Description = form->Description();
    if (form->IsOpen() != before->IsOpen) change.IsOpen = form->IsOpen();
    if (form->MinLevel() != before->MinLevel) change.MinLevel = form->MinLevel();
    return change;
  }
  static bool IsEmpty(const TeamChange& change) {
    return !change.Emblem && !change.Description && !change.IsOpen && !change.MinLevel;
  }
  TextKey ErrorFor(TeamUpdateResult result, const TeamChange& change) const {
    if (result == TeamUpdateResult::LevelTooHigh) return "teamLevelTooHigh";
    // The description is examined only after the update has failed, to choose the message. One
    // that wasn't changed is unset and is checked as an empty text.
    bool isInvalid = !NakamaTeamManager::IsTeamDescriptionValid(change.Description.value_or(""));
    return isInvalid ? invalidTeamDescriptionMsgKey : genericErrorMsgKey;
  }

  Ref<Label> nameText;
  Ref<TeamForm> form;
  Ref<Button> saveButton;
  Waiting waiting;
  TextKey invalidTeamDescriptionMsgKey = "Invalid description. Please type another one.";
  TextKey genericErrorMsgKey = "Connection Failed";
  NakamaTeamManager::Team before;  // the team as the form was filled with it; none while the window isn't open
};
DESCRIBE(TeamEditUi, nameText, form, saveButton, invalidTeamDescriptionMsgKey, genericErrorMsgKey, UpdateTeamAsync)

static auto open = Pressed(Buttons::Button_OpenTeamEditPopup).Always([](Ref<Object>) {
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.teamEditPopup, WindowOpenOrders::NormalPriority);
  windows.CloseWindow(windows.teamInfoPopup);
});
static auto save = Pressed(Buttons::Button_EditTeam).Always([](Ref<Object> button) {
  button->GetInParents<TeamEditUi>()->UpdateTeamAsync().Forget();
});
static auto closed = Closed(Popups::Popup_TeamEdit).Always([](Ref<Object> window, WindowEnd) {
  if (window) window->Get<TeamEditUi>()->Forget();
});
