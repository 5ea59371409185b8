// The last turn on the map belongs to the champions league. Who has won all levels is invited. For who plays there each
// new stage is celebrated, and so is the end of a round.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/ChampionLevels.h"
#include "level/hud/GameUIManager.h"
#include "map/MapCamera.h"
#include "map/MapEndClouds.h"
#include "map/PlayerIconMove.h"
#include "map/harvest/HarvestManager.h"
#include "map/turns/MapTurns.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/league/ChampionController.h"
#include "online/league/ChampionData.h"
#include "online/league/ChampionUI.h"
#include "online/league/NakamaChampionsLeagueManager.h"

// Both buttons of the invitation.
static void EnterChampionLeague(Ref<Object>) {
  auto& windows = *WindowManager::Instance;
  if (!windows.CloseWindow(windows.EnterChampionPopup)) return;  // it has been pressed before
  if (ChampionController::IsNetConnected()) ChampionController::OnChampionEnters.Raise();
  else ButtonListenerManager::OpenNoInternetPopup();
}
static auto join = Pressed(Buttons::Button_EnterChampion).Always(&EnterChampionLeague);
static auto leave = Pressed(Buttons::Button_Close_EnterChampion).Always(&EnterChampionLeague);

// The player is taken to the land: nothing else opens, and nothing can be pressed.
class OnTheWay {
 public:
  OnTheWay() { Set(true); }
  ~OnTheWay() { Set(false); }
  OnTheWay(const OnTheWay&) = delete;

 private:
  static void Set(bool isOnWay) {
    if (auto windows = WindowManager::Instance) windows->isEnterPopupWillOpen = isOnWay;
    if (auto map = MapCamera::Instance) map->haltScrollForChampionsLeague = isOnWay;
    auto hud = GameUIManager::Instance;
    if (!hud) return;
    if (isOnWay) hud->DeactivateActiveButtons();
    else hud->ActivateDeactiveButtons();
  }
};

class LeagueTurn : public MapTurn {
  // Stages are also won over a sleeping map: then this isn't there.
  void OnEnabled() override {
    ChampionController::OnChampionBegins.Add(this, [this] {
      bool isFirst = !ChampionSession::Instance->HasInvited;
      if (isFirst && ChampionController::IsNetConnected()) Begin(Invite());
    });
    ChampionLevels::Invited.Add(this, [this] {
      if (ChampionController::IsNetConnected()) Begin(Invite());
      else ButtonListenerManager::OpenNoInternetPopup();
    });
    ChampionController::OnChampionEnters.Add(this, [this] { Begin(Enter()); });
    ChampionController::OnChampionProgress.Add(
        this, [this] { Begin(ChampionData::IsCompletedInCurrentSession() ? ShowResult() : GoOn()); });
    ChampionController::OnChampionEnd.Add(this, [this] { Begin(ShowResult()); });
    ChampionData::LevelIndex.Changed().Add(this, [this](int) { Follow(); });
    NakamaInitializer::HasBegunLate.Add(this, &ChampionController::CheckLeagueCase);
  }
  void Begin(Routine what) {  // one at a time
    atWork.Stop();
    atWork = Run(std::move(what));
  }

  Routine Take() override {
    while (!IsServerDecided()) co_await NextFrame();
    ChampionController::CheckLeagueCase();
    while (atWork.IsRunning()) co_await atWork;
  }
  static bool IsServerDecided() {
    auto root = NakamaInitializer::Instance;
    return !root || root->IsDecided() || root->IsWithoutNetwork;
  }
  static Condition Quiet() { return Until(&MapTurns::IsQuiet); }
  // And not at an old level.
  static bool IsAtEnd() { return StaticPlayerPref::CurrentLevel() == StaticPlayerPref::LastOpenedLevel(); }

  // The player has joined, or another account is in use.
  void Follow() {
    bool isOpen = ChampionController::IsOpen();
    if (isOpen == MapEndClouds::IsLandOpen()) return;
    if (isOpen) return Begin(GoOn());
    MapCamera::Instance->ShowEnd();
    if (IsAtEnd()) PlayerIconMove::Instance->TeleportToLevelButton(StaticPlayerPref::LastOpenedLevel());
  }

  // --- joining
  Routine Invite() {
    co_await Quiet();
    ChampionSession::Instance->HasInvited = true;
    auto& windows = *WindowManager::Instance;
    co_await windows.OpenWindow(windows.EnterChampionPopup, WindowOpenOrders::NormalPriority, false, true);
  }

  // Without a name there is no league. The sign at the end of the road asks again.
  Routine Enter() {
    if (!ChampionData::IsChampionsLeagueAvailable()) co_return;
    if (!NakamaSessionProvider::HasDisplayName()) {
      // The account may have one already: then the window closes by itself.
      NakamaInitializer::Instance->SessionProvider->RefreshDisplayNameAsync().Forget();
      auto& windows = *WindowManager::Instance;
      co_await windows.OpenWindow(windows.championsName, WindowOpenOrders::NormalPriority, false, true);
    }
    if (!NakamaSessionProvider::HasDisplayName()) co_return;
    StaticPlayerPref::SetCurrentLevel(StaticPlayerPref::LastOpenedLevel());  // he leaves the old levels
    ChampionController::JoinChampionsLeague();
  }

  // --- playing
  Routine GoOn() {
    co_await Quiet();
    if (auto crops = HarvestManager::Instance; crops && crops->AreCropsReady()) {
      co_await crops->HarvestObjects(false);
      co_await Quiet();
    }
    if (!MapEndClouds::IsLandOpen()) co_await Run(OpenLand());
    auto league = ChampionUI::Instance;
    if (!league) co_return;  // it is on another page
    league->RefreshRank().Forget();
    if (!league->IsStageNew() || !IsAtEnd()) co_return;
    {
      OnTheWay untilItIsSeen;
      co_await Run(league->CelebrateStage());
    }
    co_await Seconds(0.5f);
    if (MapTurns::IsQuiet() && IsAtEnd()) ChampionUI::OpenLevelPlayIfConnected();
  }

  // The player has joined, or the server has come late. Whoever looks at something else by now isn't taken along.
  static Routine OpenLand() {
    auto map = MapCamera::Instance;
    auto figure = PlayerIconMove::Instance;
    bool isSeen = IsAtEnd() && map->Get<Camera>()->Seen().Has(figure->object->Position());
    map->ShowEnd();
    if (!MapEndClouds::IsLandOpen()) co_return;
    if (isSeen) {
      OnTheWay untilItIsThere;
      co_await map->MoveTheMapForChampion();
    }
    if (IsAtEnd()) figure->TeleportToLevelButton(StaticPlayerPref::LastOpenedLevel() + 1);
  }

  // --- the end of a round. What can't be read now stays behind the rank's button, or comes at the next visit.
  Routine ShowResult() {
    auto* league = NakamaInitializer::Instance->ChampionsLeagueManager.get();
    if (!league) co_return;  // the server rests
    co_await Quiet();        // once it is asked, an earlier prize that the player looks at has gone
    LeaderboardRecords records;
    try {
      co_await league->UpdateChampionsLeagueDataAsync();
      auto result = co_await league->GetCurrentPlayerRewardRankAsync();
      if (result) records = co_await league->GetRewardRecordsAsync();
    } catch (const std::exception& error) {
      Log::Warning("The league's result can't be had: {0}", error.what());
      ChampionSession::Instance->HasSaidItIsOver = false;
    }
    if (records.empty()) {
      ChampionData::IsCompletedInCurrentSession() = false;
      if (ChampionController::IsOpen()) co_await Run(GoOn());
      co_return;
    }
    co_await Quiet();
    ChampionUI::FillLeaderboardData(records, true);
  }

  Running atWork;
};
DESCRIBE(LeagueTurn)
