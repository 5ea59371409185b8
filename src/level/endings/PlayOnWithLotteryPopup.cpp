#include "level/endings/PlayOnWithLotteryPopup.h"

#include "app/buttons/LevelSlots.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "engine/Storage.h"
#include "foundation/text/Currency.h"
#include "level/core/GameRelevantDatas.h"
#include "level/endings/PlayOn.h"

DESCRIBE(PlayOnWithLotteryPopup, _playOnButton, _freePlayOnButton, _playOnCostText, _playOnText, playOnTextStages,
         _playOnRewards, _playOnCost, PlayGame, ContinueToPlayOnPopup)

static const Stored<int> playOnFirst{"PlayOnFirst"};            // 1 once the free one is used
static const Stored<int> fiveBallTutorial{"FiveBallTutorial"};  // the free one brings a tutorial

void PlayOnWithLotteryPopup::OnShown() {
  isAnswered = false;
  bool isFree = playOnFirst == 0;
  _freePlayOnButton->SetActive(isFree);
  _playOnButton->SetActive(!isFree);
  SetPlayOnPrice(GameRelevantDatas::GetFailCount());
}

void PlayOnWithLotteryPopup::SetPlayOnPrice(int stage) {
  if (stage < 1 || stage > 3) return Log::Error("Given play on fail count not defined");
  _playOnCost = PlayOn::PriceOf(stage);
  _playOnCostText->Text = CurrencyText(_playOnCost);
  _playOnText->Key = playOnTextStages.at(std::size_t(stage) - 1);
  PlayOn::ShowReward(_playOnRewards, stage);
}

// A second press, while the popup leaves, would pay once more; so would one when the last goal has closed it.
void PlayOnWithLotteryPopup::PlayGame() {
  if (isAnswered || !PlayOn::IsNeeded()) return;
  if (playOnFirst == 0) {
    fiveBallTutorial = 1;
    playOnFirst = 1;
    Log::Info("QA | PlayOn used (PlayOnFirst).");
  } else if (!Pay()) {
    Log::Info("QA | PlayOn attempt failed, not enough coins.");
    return PlayOn::OpenStore();
  }
  isAnswered = true;
  GameRelevantDatas::Instance->SetMoveAmount(PlayOn::Moves);
  PlayOn::CloseLoseLevelPlayOnAgain();
  WindowManager::Instance->CloseWindow(object);
}

bool PlayOnWithLotteryPopup::Pay() {
  if (!Goods::Pay(_playOnCost, "PlayonBar")) return false;
  PlayOn::GiveBalls(GameRelevantDatas::GetFailCount());
  Log::Info("QA | PlayOn used.");
  return true;
}

void PlayOnWithLotteryPopup::ContinueToPlayOnPopup() {
  auto& windows = *WindowManager::Instance;
  if (isAnswered || !windows.CloseWindow(object)) return;
  isAnswered = true;
  windows.OpenWindow(PlayOn::Popup(), WindowOpenOrders::NormalPriority, true, false, true);
}
static auto passOver = LevelSlots::ContinueToPlayOnPopup.Always([] {
  auto offer = WindowManager::Instance->playOnWithLottery;
  if (offer && offer->IsActiveInTree()) offer->Get<PlayOnWithLotteryPopup>()->ContinueToPlayOnPopup();
});
