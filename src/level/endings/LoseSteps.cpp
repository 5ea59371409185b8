// What a lost level shows, up to the offer to go on. The last goal may still be met meanwhile: then nothing of it
// happens, or it is taken back.
#include "analytics/LoggingManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/common/TweenSequence.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/TickBase.h"
#include "level/endings/GameLosePopup.h"
#include "level/endings/LevelLosePopup.h"
#include "level/endings/PlayOn.h"
#include "level/hud/GameUIManager.h"

class TickOutOfMoves : public TickBase {
  bool willWait() const override { return false; }
  Routine Tick() override {
    if (auto hud = GameUIManager::Instance; hud && !GameStateManager::IsWon()) hud->StartOutOfMovesCor();
    co_return;
  }
};
DESCRIBE(TickOutOfMoves)

class TickGrayOutSelectedSceneObjects : public TickBase {
  Routine Tick() override {
    auto scenes = SceneManagement::Instance;
    if (scenes && !GameStateManager::IsWon()) scenes->GreySelectedOutObjects();
    co_return;
  }
};
DESCRIBE(TickGrayOutSelectedSceneObjects)

class TickStartZoomCam : public TickBase {
  Routine Tick() override {
    if (auto scenes = SceneManagement::Instance; scenes && !GameStateManager::IsWon())
      scenes->StartZoomCamera(5, false);
    co_return;
  }
};
DESCRIBE(TickStartZoomCam)

class TickSetPlayOnPrice : public TickBase {
  Routine Tick() override {
    if (!GameStateManager::IsWon()) SetPlayOnPrice();
    co_return;
  }
  void SetPlayOnPrice() {
    auto play = GameRelevantDatas::Instance;
    if (play->FailCount <= 2) play->IncreaseFailCount(1);
    PlayOnAmount = PlayOnPrice = PlayOn::PriceOf(play->FailCount);
    if (auto windows = WindowManager::Instance) {
      if (windows->levelLosePopup) windows->levelLosePopup->Get<LevelLosePopup>()->PlayOnStage(play->FailCount);
      if (auto popup = PlayOn::Popup()) popup->Get<GameLosePopup>()->PlayOnStage(play->FailCount);
    }
    play->PlayOnAmount = PlayOnAmount;
    play->PlayOnPrice = PlayOnPrice;
  }

 public:
  int PlayOnAmount = 0, PlayOnPrice = 0;  // coins, as they were set last
};
DESCRIBE(TickSetPlayOnPrice, PlayOnAmount, PlayOnPrice)

class TickWaitAndLogIfLevelLose : public TickBase {
  Routine Tick() override {
    if (GameStateManager::IsWon()) co_return;
    co_await Seconds(2);
    Log::Info("Level Lose!");
    LoggingManager::CreateQALog("Level Information", "LEVEL LOSE");
  }
};
DESCRIBE(TickWaitAndLogIfLevelLose)

// The level's bars leave, and the offer to go on comes.
class TickOpenButtonLoseBar : public TickBase {
  Routine Tick() override {
    lastRoutine = Run(OpenOffer());
    co_await lastRoutine;
  }

  Routine OpenOffer() {
    if (GameStateManager::IsWon()) co_return;
    auto state = GameStateManager::Instance;
    winWatch = state->OnGameStateChange.Add(this, &TickOpenButtonLoseBar::OnGameStateChange);
    auto bars = SceneManagement::Instance->LevelLoseDisappearingObjects;
    for (auto& bar : bars)
      if (auto movement = bar->Get<TweenSequence>()) co_await Seconds(movement->StartSequence(1));
    co_await EndOfFrame();
    for (auto& bar : bars) bar->SetActive(false);
    auto& windows = *WindowManager::Instance;
    auto offer = WithLottery ? windows.playOnWithLottery : windows.levelLosePopup;
    windows.OpenWindow(offer, WindowOpenOrders::NormalPriority, false, false, true);
    GameUIManager::Instance->OpenInGameTopBarCoin();
  }

  // Until the player goes on; also while the offer is open.
  void OnGameStateChange(GameState state) {
    if (state == GameState::Lose) return;
    GameStateManager::Instance->OnGameStateChange.Remove(winWatch);
    if (state != GameState::Win) return;
    lastRoutine.Stop();
    PlayOn::CloseOffers();
    PlayOn::TakeLossBack();
  }

  Running lastRoutine;
  Connection winWatch;

 public:
  bool WithLottery = true;  // the first time for nothing, and a wheel to turn; else for coins or a video
};
DESCRIBE(TickOpenButtonLoseBar, WithLottery)

// --- for other lists
class TickCloseAllWindows : public TickBase {
  Routine Tick() override {
    if (auto windows = WindowManager::Instance) windows->CloseAllWindows();
    GameRelevantDatas::Instance->GameFailedSceen(true);
    if (auto hud = GameUIManager::Instance) hud->CloseInGameTopBarCoin();
    co_return;
  }
};
DESCRIBE(TickCloseAllWindows)
