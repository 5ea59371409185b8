// The ranking page of the home screen: who comes there sees the latest lists, and is asked for a name once.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "engine/Complete.h"
#include "foundation/common/InternetConnectionListener.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/ranking/LeaderboardUpdateParams.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/teams/pages/TabHeadStyleChanger.h"
#include "platform/social/FacebookLogin.h"

DESCRIBE(LeaderboardUpdateParams, type, locality, view, keepsType, keepsLocality)

static NakamaLeaderboardManager* Boards() {
  auto root = NakamaInitializer::Instance;
  return root && root->IsInitialized ? root->LeaderboardManager.get() : nullptr;
}

static auto choose = Pressed(Buttons::Button_LeaderboardSelect).Always([](Ref<Object> button) {
  auto chosen = button->Get<LeaderboardUpdateParams>();
  if (!chosen || !chosen->View()) return;
  if (chosen->Type() == LeaderboardType::Friends && !FacebookLogin::Instance->IsLoggedIn()) return;
  if (Boards()) Boards()->UpdateLeaderboardsAsync().Forget();
  chosen->View()->UpdateData(chosen->Type(), chosen->Locality());
});

static bool IsSeen() { return WindowManager::Instance && WindowManager::Instance->IsLeaderboardTabActive(); }

// Somebody new to this device may have a name already.
static Task<> AskForName() {
  co_await Seconds(0.4f);  // the page slides in first
  if (!NakamaSessionProvider::HasDisplayName())
    co_await NakamaInitializer::Instance->SessionProvider->RefreshDisplayNameAsync();
  if (NakamaSessionProvider::HasDisplayName() || !NakamaSessionProvider::HasUserId() || !IsSeen()) co_return;
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.displayNamePopup, WindowOpenOrders::NormalPriority);
}

class RankingPage : public Component {
  void OnEnabled() override {
    view->Switched.Add(this, &RankingPage::ShowTabs);
    ShowTabs();
    if (Boards()) Boards()->RenewOwnRecord();
  }
  void OnDisabled() override { isVisit = false; }
  void OnPause(bool) override { isVisit = false; }  // who comes back hours later sees no old list

  // However the page was turned to; and once the network is there, if it wasn't.
  void OnUpdate() override {
    bool isNew = !std::exchange(isVisit, IsSeen() && Boards() && InternetConnectionListener::IsOnline()) && isVisit;
    if (isNew) {
      Boards()->UpdateLeaderboardsAsync().Forget();
      AskForName().Forget();
    }
    if (tabs[LeaderboardType::Friends]->IsActive() != FacebookLogin::Instance->IsLoggedIn()) ShowTabs();
  }

  // That of the friends is for those who have a social network.
  void ShowTabs() {
    bool hasFriends = FacebookLogin::Instance->IsLoggedIn();
    tabs[LeaderboardType::Friends]->SetActive(hasFriends);
    if (view->Type() == LeaderboardType::Friends && !hasFriends)
      return view->UpdateData(LeaderboardType::Players, view->Locality());
    heads->ChangeStyle(tabs[view->Type()]);
    localities->SetActive(view->Type() != LeaderboardType::Friends);
  }

  Ref<LeaderboardView> view;
  Ref<TabHeadStyleChanger> heads;
  Complete<OrderedMap<LeaderboardType, Ref<Object>>, Each<LeaderboardType, LeaderboardType::TeamPlayers>> tabs;
  Ref<Object> localities;  // the switch between world and region
  bool isVisit = false;    // the player is here, and the server can be asked
};
DESCRIBE(RankingPage, view, heads, tabs, localities)
