/*
 * Counts the seconds of a mini game down and loses the game at zero. A step of the game starts or
 * stops the clock, but time passes only in frames in which IsCounting agrees.
 */
#include "level/minigames/MiniGameCountDownManager.h"

#include "app/popups/WindowManager.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameStateManager.h"
#include "level/minigames/MiniGameCharacterAnimationAbstractBase.h"
#include "level/minigames/MiniGameInGameDataHandler.h"

DESCRIBE(MiniGameCountDownManager, TotalGameTime, CurrentCountdownTime, IsCounting, StartCountDown, StopCountDown)

void MiniGameCountDownManager::OnEnabled() {
  int seconds = MiniGameInGameDataHandler::Instance->miniGameLevelData.MiniGameCountdownTime;
  // Both are set together, so that PartLeft begins at 1. A time of 0 is not taken over, as
  // PartLeft divides by it.
  if (seconds > 0) _countdownTime = TotalGameTime = float(seconds);
}

bool MiniGameCountDownManager::IsCounting() const {
  auto windows = WindowManager::Instance;
  if (windows && windows->activeWindow) return false;
  auto state = GameStateManager::Instance->CurrentGameState;
  return startCountDown && (state == GameState::Play || state == GameState::Resume);
}

void MiniGameCountDownManager::OnUpdate() {
  if (!IsCounting()) return;
  _countdownTime = std::max(0.0f, _countdownTime - Time::Delta());
  // The time is cut off at exactly 0, so this comparison can't miss it. The state Lose then ends
  // the counting, since IsCounting wants Play or Resume.
  if (_countdownTime == 0) TimeUpActions();
}
void MiniGameCountDownManager::TimeUpActions() {
  GameStateManager::Instance->SetGameState(GameState::Lose);
  GameLooperManager::Instance->StartLoseActions();
}

// --- a step of the game
enum class CountDownType { Start, Stop };

class TickArrangeMiniGameLevelCountdown : public TickBase {
  Routine Tick() override {
    auto clock = MiniGameCountDownManager::Instance;
    if (countDownType == CountDownType::Stop) {
      clock->StopCountDown();
      co_return;
    }
    clock->StartCountDown();
    // The routine isn't awaited: this step ends while the character goes on through its stages.
    if (auto character = MiniGameCharacterAnimationAbstractBase::Instance) character->Run(character->PlayAnimations());
  }

 public:
  CountDownType countDownType = CountDownType::Start;
};
DESCRIBE(TickArrangeMiniGameLevelCountdown, countDownType)
