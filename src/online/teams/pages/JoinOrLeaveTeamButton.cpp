/*
 * Gives one button the text, look and action that fit how the player stands to the listed team.
 * Mode works this out from the current team whenever it is asked, so a press acts on the present
 * state and not on what was drawn. Refresh follows a new team in the row and TeamChanged.
 * OnClickAsync says why nothing can be done, opens the leave confirmation or goes on to
 * OnClickedJoinAsync, which lets one join run at a time.
 */
#include "online/teams/pages/JoinOrLeaveTeamButton.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/Busy.h"
#include "engine/Input.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/ConfirmationLocalizationData.h"
#include "online/backend/NakamaInitializer.h"
#include "online/teams/pages/SayOver.h"
#include "online/teams/pages/TeamRowView.h"

DESCRIBE(TeamButtonModeLocalization, Join, Pending, Leave, RequestIsPending, TeamIsFull, AlreadyInTeam, LevelTooLow,
         Refused, NoConnection)
DESCRIBE(JoinOrLeaveTeamButton, localizationRules, buttonText, buttonActiveImg, buttonInactiveImg, buttonActiveOutline,
         buttonInactiveOutline, Mode)

static auto press = Pressed(Buttons::Button_JoinOrLeaveTeam).Always([](Ref<Object> button) {
  button->Get<JoinOrLeaveTeamButton>()->OnClickAsync().Forget();
});

// --- what it shows
void JoinOrLeaveTeamButton::OnAwake() {
  ButtonListeners::OnAwake();
  NakamaTeamManager::TeamChanged.Add(&*Get<::Button>(), [this] { Refresh(); });
}

void JoinOrLeaveTeamButton::SetTeam(NakamaTeamManager::Team shown, Ref<Object> loadingSign) {
  team = std::move(shown);
  Loading = loadingSign;
  Refresh();
}

JoinOrLeaveTeamButton::ButtonMode JoinOrLeaveTeamButton::Mode() const {
  auto own = NakamaTeamManager::CurrentUserTeam();
  // Before SetTeam there is no team, yet TeamChanged may already call Refresh; the tests for null
  // then lead to Join.
  bool isOwn = team && own && own->Id == team->Id;
  // Tested before fullness, so a candidate goes on seeing his own request when the team has filled
  // up.
  if (isOwn && IsTeamCandidate(own->CurrentUserRole)) return ButtonMode::Pending;
  if (team && team->IsFull()) return ButtonMode::Full;
  return isOwn && IsTeamMember(own->CurrentUserRole) ? ButtonMode::Leave : ButtonMode::Join;
}

void JoinOrLeaveTeamButton::Refresh() {
  auto mode = Mode();
  auto& texts = localizationRules;
  bool isActive = mode != ButtonMode::Pending;
  // Full has no text of its own: it shows Join in the active look, and a press tells the reason.
  buttonText->Key = mode == ButtonMode::Pending ? texts.Pending : mode == ButtonMode::Leave ? texts.Leave : texts.Join;
  buttonText->Outline = isActive ? buttonActiveOutline : buttonInactiveOutline;
  Get<Picture>()->Sprite = isActive ? buttonActiveImg : buttonInactiveImg;
  Pointer::TapIsAnswered();  // the same button does something else now
}

// --- what it does
void JoinOrLeaveTeamButton::Say(const TextKey& key, int number) const {
  SayTextOver(object, Format(Texts::Get(key.ToText()), number));
}

Task<> JoinOrLeaveTeamButton::OnClickAsync() {
  switch (Mode()) {
    case ButtonMode::Pending:
      Say(localizationRules.RequestIsPending);
      break;
    case ButtonMode::Full:
      Say(localizationRules.TeamIsFull);
      break;
    case ButtonMode::Leave:
      ButtonListenerManager::ShowConfirmPopup(ConfirmationType::TeamLeave, team->Name);
      break;
    case ButtonMode::Join:
      co_await OnClickedJoinAsync();
  }
}

Task<> JoinOrLeaveTeamButton::OnClickedJoinAsync() {
  // Static and so shared by all these buttons: it holds the one whose join is running.
  static Ref<JoinOrLeaveTeamButton> joining;
  Busy busy(Loading);
  if (joining) {  // one team at a time, whichever row is pressed
    // The second press is not carried out later. It just keeps its loading sign until the first
    // join has ended.
    co_await Until([] { return !joining; });
    co_return;
  }
  if (NakamaTeamManager::CurrentUserTeam()) co_return Say(localizationRules.AlreadyInTeam);
  // With a MinLevel of 20, a player whose last opened level is 19 is told that he needs 20; at 20
  // he passes.
  if (StaticPlayerPref::LastOpenedLevel() < team->MinLevel)
    co_return Say(localizationRules.LevelTooLow, team->MinLevel);
  // There is no co_await between the test of `joining` and this line, so two presses can't both
  // get past it.
  joining = this;
  // SetTeam may give the row another team during the waits; this keeps hold of the one that was
  // asked.
  auto asked = team;
  auto& teams = *NakamaInitializer::Instance->TeamManager;
  auto result = co_await teams.TryJoinTeamAsync(asked->Id);
  NakamaTeamManager::Team now;
  if (result == TeamJoinResult::Refused) now = co_await teams.GetTeamAsync(asked->Id);
  // Cleared after the second request as well, so buttons waiting above are held until the team has
  // been read again.
  joining = {};
  if (now) {  // it may have filled up since it was listed
    *asked = *now;
    // Drawn again only if the row still shows the team that was asked.
    if (team == asked) object->GetInParents<TeamRowView>()->SetData(asked, Loading);
  }
  // Once it is done the current team has changed, and all rows with it.
  if (result == TeamJoinResult::Refused)
    Say(asked->IsFull() ? localizationRules.TeamIsFull : localizationRules.Refused);
  // If the player has a team by now, in spite of the failure, there is nothing to complain about.
  if (result == TeamJoinResult::Failed && !NakamaTeamManager::CurrentUserTeam()) Say(localizationRules.NoConnection);
}
