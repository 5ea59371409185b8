/*
 * Decides what the team page shows: one panel by the state of server, connection and feature, and
 * inside the main panel one tab. UpdatePanel() works this out anew at each call, so events, page
 * turns and the slow update can all call it in any order. OnTeamChanged() sets tab heads and tab
 * by the player's role, while ShowTeam() only refreshes name, emblem and member count.
 */
#include "online/teams/pages/TeamView.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/common/InternetConnectionListener.h"
#include "map/ScrollMenu.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/pages/MyTeamPanel.h"
#include "online/teams/pages/TeamInfoUi.h"

DESCRIBE(TeamView::TabElements, tab, head)
DESCRIBE(TeamView, panelsParent, passLevelRequirementPanel, connectToInternetPanel, maintenancePanel, mainPanel,
         loading, TabParent, tabs, TabHeadsWithTeam, TabHeadsWithoutTeam, tabHeadStyleChanger, ownTeam, noTeam,
         teamNameText, teamMemberCountText, teamEmblemImage, teamFeatureText, teamFeatureFreePlayKey, UpdatePanel,
         ChangeTab, UpdateTeamFeatureText)

// --- the panel
void TeamView::OnStart() {
  NakamaTeamManager::TeamChanged.Add(this, &TeamView::OnTeamChanged);
  NakamaTeamManager::TeamInfoChanged.Add(this, &TeamView::ShowTeam);
  InternetConnectionListener::Instance->CanConnectChanged.Add(this, [this](bool) { UpdatePanel(); });
  SceneManagement::SceneFocused.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Map) UpdatePanel();
  });
  // Gives the page a tab to begin with, since OnTeamChanged() may leave the tab of a candidate as
  // it is.
  ChangeTab(TeamViewMode::Teams);
  OnTeamChanged();
  UpdatePanel();
}

void TeamView::UpdatePanel() {
  auto root = NakamaInitializer::Instance;
  bool canConnect = InternetConnectionListener::IsOnline();
  // The order of the checks is the order of precedence: maintenance wins even over a feature that
  // isn't enabled yet, and without a connection the player is told of that instead.
  if (root->IsMaintenanceMode)
    return panelsParent->EnableSingleChild(canConnect ? maintenancePanel : connectToInternetPanel);
  if (!NakamaTeamManager::IsFeatureEnabled()) return panelsParent->EnableSingleChild(passLevelRequirementPanel);
  auto& windows = *WindowManager::Instance;
  // Away from the team page the panel stays as it is, and the window for the display name doesn't
  // open over another page. Turning to the page calls this again.
  if (!windows.IsTeamTabActive()) return;
  if (!canConnect || root->IsWithoutNetwork) return panelsParent->EnableSingleChild(connectToInternetPanel);
  if (!root->IsInitialized) return panelsParent->EnableSingleChild(loading);
  if (SceneManagement::IsCurrentSceneMap() && !NakamaSessionProvider::HasDisplayName())
    windows.OpenWindow(windows.displayNamePopup, WindowOpenOrders::NormalPriority);
  panelsParent->EnableSingleChild(mainPanel);
}

void TeamView::SlowUpdate() {
  // OnStart() subscribes to nothing that tells when the server is ready, so the panels that may be
  // waiting for it are tried again from here.
  if (loading->IsActive() || connectToInternetPanel->IsActive()) UpdatePanel();
}

// However the player has come to the page: by its tab, by a swipe, from an open window.
static auto turned = ScrollMenu::Turned.Always([](int, int now) {
  if (now != TeamPage || !TeamView::Instance) return;
  TeamView::Instance->UpdatePanel();
  auto members = TeamView::Instance->object->GetInChildren<MyTeamPanel>();
  if (members && NakamaSessionProvider::HasDisplayName()) members->UpdateMyTeamThrottled();
});

// --- the player's team
void TeamView::OnTeamChanged() {
  auto role = NakamaTeamManager::CurrentUserRole();
  bool isInTeam = IsTeamMember(role);
  for (auto mode : TabHeadsWithTeam) tabs[mode].head->SetActive(isInTeam);
  for (auto mode : TabHeadsWithoutTeam) tabs[mode].head->SetActive(!isInTeam);
  for (auto& part : ownTeam) part->SetActive(isInTeam);
  for (auto& part : noTeam) part->SetActive(!isInTeam);
  ShowTeam();
  // Who loses his place while on a members' tab must be moved, as its head is hidden now. A
  // candidate on the search tab, say, stays there.
  bool isOnMembersTab = std::ranges::count(TabHeadsWithTeam, tab) > 0;
  // Each TeamChanged takes a member to the chat, whichever tab he was on. TeamInfoChanged only
  // runs ShowTeam() and leaves the tab alone.
  if (isInTeam) ChangeTab(TeamViewMode::Chat);
  else if (!IsTeamCandidate(role) || isOnMembersTab) ChangeTab(TeamViewMode::Teams);  // who has asked stays where he is
}

void TeamView::ShowTeam() {
  auto team = NakamaTeamManager::CurrentUserTeam();
  // A candidate has a current team too, but it isn't shown as his own.
  if (!team || !IsTeamMember(team->CurrentUserRole)) return;
  teamNameText->Text = team->Name;
  teamEmblemImage->Sprite = team->Icon;
  teamMemberCountText->Text = MemberCountText(*team);
}

// --- tabs
void TeamView::ChangeTab(TeamViewMode mode) {
  tab = mode;
  auto& chosen = tabs[mode];
  TabParent->EnableSingleChild(chosen.tab);
  tabHeadStyleChanger->ChangeStyle(chosen.head);
}
DESCRIBE(TeamSelectTabButton, tab)
static auto changeTab = Pressed(Buttons::Button_TeamTabSelect).Always([](Ref<Object> button) {
  TeamView::Instance->ChangeTab(button->Get<TeamSelectTabButton>()->tab);
});

void TeamView::UpdateTeamFeatureText(TextKey key) { teamFeatureText->Key = std::move(key); }

static Routine AskForLives() {
  // The page has to be reached first, because UpdatePanel() returns early while the team tab isn't
  // active.
  co_await ScrollMenu::Instance->LerpToPage(TeamPage);
  auto view = TeamView::Instance;
  bool isInTeam = IsTeamMember(NakamaTeamManager::CurrentUserRole());
  view->ChangeTab(isInTeam ? TeamViewMode::Chat : TeamViewMode::Teams);
  view->UpdateTeamFeatureText(view->teamFeatureFreePlayKey);
  view->UpdatePanel();
}
static auto askForLives = Pressed(Buttons::Button_AskForKeys_Bar).Always([](Ref<Object>) {
  if (ScrollMenu::Instance) WindowManager::Instance->Run(AskForLives());
});
