// The ranking page of the home screen: who comes there sees the latest lists, and is asked for a name once.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "map/ScrollMenu.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/ranking/LeaderboardUpdateParams.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/teams/pages/TabHeadStyleChanger.h"
#include "platform/social/FacebookLogin.h"

DESCRIBE(LeaderboardUpdateParams, type, locality, view, keepsType, keepsLocality)

static bool IsSeen() { return WindowManager::Instance && WindowManager::Instance->IsLeaderboardTabActive(); }

// Somebody new to this device may have a name already.
static Task<> AskForName() {
  if (!NakamaSessionProvider::HasDisplayName())
    co_await NakamaInitializer::Instance->SessionProvider->RefreshDisplayNameAsync();
  if (NakamaSessionProvider::HasDisplayName() || !NakamaSessionProvider::HasUserId() || !IsSeen()) co_return;
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.displayNamePopup, WindowOpenOrders::NormalPriority);
}
static auto visit = ScrollMenu::Turned.Always([](int before, int now) {
  auto root = NakamaInitializer::Instance;
  if (now != LeaderboardPage || before == now || !root || !root->IsInitialized) return;
  root->LeaderboardManager->RenewOwnRecord();
  if (!root->IsPlayerOnline()) return;
  root->LeaderboardManager->UpdateLeaderboardsAsync().Forget();
  AskForName().Forget();
});

static auto choose = Pressed(Buttons::Button_LeaderboardSelect).Always([](Ref<Object> button) {
  auto chosen = button->Get<LeaderboardUpdateParams>();
  if (!chosen || !chosen->View()) return;
  if (chosen->Type() == LeaderboardType::Friends && !FacebookLogin::Instance->IsLoggedIn()) return;
  auto root = NakamaInitializer::Instance;
  if (root && root->IsInitialized) root->LeaderboardManager->UpdateLeaderboardsAsync().Forget();
  chosen->View()->UpdateData(chosen->Type(), chosen->Locality());
});

// Its tabs. That of the friends is for those who have a social network.
class RankingPage : public Component {
  void OnEnabled() override {
    view->Switched.Add(this, &RankingPage::Follow);
    Follow();
  }
  void OnUpdate() override {
    if (tabs[LeaderboardType::Friends]->IsActive() != FacebookLogin::Instance->IsLoggedIn()) Follow();
  }
  void Follow() {
    bool hasFriends = FacebookLogin::Instance->IsLoggedIn();
    tabs[LeaderboardType::Friends]->SetActive(hasFriends);
    if (view->Type() == LeaderboardType::Friends && !hasFriends)
      return view->UpdateData(LeaderboardType::Players, view->Locality());
    heads->ChangeStyle(tabs[view->Type()]);
    localities->SetActive(view->Type() != LeaderboardType::Friends);
  }

  Ref<LeaderboardView> view;
  Ref<TabHeadStyleChanger> heads;
  OrderedMap<LeaderboardType, Ref<Object>> tabs;
  Ref<Object> localities;  // the switch between world and region
};
DESCRIBE(RankingPage, view, heads, tabs, localities)
