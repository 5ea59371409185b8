/*
 * Fills the window of one team and keeps it current. UpdateUiAsync() shows the team as it is known
 * and again once the server has answered, while changes to the player's own team arrive through
 * Follow(). `team` is the one on display, and both Follow() and ShowButtons() read it without a
 * check, so it has to be set before the window is shown.
 */
#include "online/teams/pages/TeamInfoUi.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/Busy.h"
#include "app/popups/WindowManager.h"
#include "foundation/text/Currency.h"
#include "online/backend/NakamaInitializer.h"

DESCRIBE(TeamInfoUi, loading, emblemImage, nameText, descriptionText, memberCountText, scoreText, minLevelText,
         teamTypeText, teamTypeImage, openImage, closedImage, teamOpenLocalizationKey, teamClosedLocalizationKey,
         editButton, leaveButton, leaveText)
DESCRIBE(ShowTeamInfoButton, OnClick)

std::string MemberCountText(const NakamaTeam& team) {
  return Format("{0}/{1}", team.MemberCount, NakamaTeam::TeamCapacity);
}

static auto press = Pressed(Buttons::Button_OpenTeamInfo).Always([](Ref<Object> button) {
  button->Get<ShowTeamInfoButton>()->OnClick();
});

void ShowTeamInfoButton::OnClick() {
  auto team = Team ? Team : NakamaTeamManager::CurrentUserTeam();
  if (!team) return;
  auto& windows = *WindowManager::Instance;
  // Comes before OpenWindow(), because OnShown() already needs the team.
  windows.teamInfoPopup->Get<TeamInfoUi>()->UpdateUiAsync(team).Forget();
  windows.OpenWindow(windows.teamInfoPopup, WindowOpenOrders::NormalPriority);
}

void TeamInfoUi::OnShown() {
  NakamaTeamManager::TeamChanged.Add(this, &TeamInfoUi::Follow);
  NakamaTeamManager::TeamInfoChanged.Add(this, &TeamInfoUi::Follow);
  Follow();
}

void TeamInfoUi::Follow() {
  auto own = NakamaTeamManager::CurrentUserTeam();
  // For another team only the buttons can have changed, for example because the player has just
  // left his own.
  if (own && own->Id == team->Id) UpdateUi(own);
  else ShowButtons();
}

Task<> TeamInfoUi::UpdateUiAsync(NakamaTeamManager::Team known) {
  UpdateUi(known);
  Busy busy(loading);
  auto now = co_await NakamaInitializer::Instance->TeamManager->GetTeamAsync(known->Id);
  // Without an answer the known data stay on display.
  if (now && team->Id == now->Id) UpdateUi(now);  // otherwise another one has been opened since
}

void TeamInfoUi::UpdateUi(NakamaTeamManager::Team shown) {
  team = std::move(shown);
  nameText->Text = team->Name;
  emblemImage->Sprite = team->Icon;
  descriptionText->Text = team->Description;
  descriptionText->object->SetActive(!team->Description.empty());
  memberCountText->Text = MemberCountText(*team);
  scoreText->Text = CurrencyText(team->Score);
  minLevelText->Text = Format("{0}", team->MinLevel);
  teamTypeText->Key = team->IsOpen ? teamOpenLocalizationKey : teamClosedLocalizationKey;
  teamTypeImage->Sprite = team->IsOpen ? openImage : closedImage;
  ShowButtons();
}

void TeamInfoUi::ShowButtons() {
  auto own = NakamaTeamManager::CurrentUserTeam();
  bool isOwn = own && own->Id == team->Id;
  // The role is read from the player's own team, not from the one on display, and is None for a
  // team he isn't in.
  auto role = isOwn ? own->CurrentUserRole : TeamUserRole::None;
  editButton->SetActive(CanUpdateTeam(role));
  // Who can edit the team isn't offered to leave it here.
  leaveButton->SetActive(isOwn && !CanUpdateTeam(role));
  // A candidate also has this team as his current one, but he withdraws a request instead of
  // leaving.
  leaveText->Key = IsTeamCandidate(role) ? "teamWithdraw" : "teamLeave";
}
