// The end of a won level, before its popup comes: the balls that are left pop, and the lamb cheers. A tap shortens it.
#include "ads/AdsManager.h"
#include "analytics/LoggingManager.h"
#include "app/audio/AudioManager.h"
#include "app/goods/Goods.h"
#include "app/pooling/ObjectPoolingManager.h"
#include "app/popups/WindowManager.h"
#include "engine/Animator.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Text.h"
#include "engine/Tween.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/balls/BallManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/InteractionManager.h"
#include "level/core/TickBase.h"
#include "level/endings/SpecialLevels.h"
#include "level/endings/WinSteps.h"
#include "level/hud/GameUIManager.h"
#include "level/hud/TopBarAnimationManager.h"

static void Show(Ref<Object> part, bool isShown) {
  if (part) part->SetActive(isShown);
}

// --- tap to skip
static Ref<Object> SkipText() { return GameUIManager::Instance ? GameUIManager::Instance->Text_TapToSkip : nullptr; }

// Ends the waiting but leaves TapToSkipActivated as it is, so a tap that has already come still
// shortens what follows.
static void StopTapToSkip() {
  Show(SkipText(), false);
  GameRelevantDatas::Instance->TapToSkipCorHolder.Stop();
}

class TickShowTapToSkip : public TickBase {
  Routine Tick() override {
    co_await Seconds(0.75f);
    // Clears away a wait from before, so that two of them never run at once. A release during the
    // 0.75 seconds above isn't noticed, as nobody waits for it yet.
    StopTapToSkip();
    auto play = GameRelevantDatas::Instance;
    play->TapToSkipActivated = false;
    // Kept and not awaited: this step ends here, and the balls can pop while the tap is waited
    // for.
    play->TapToSkipCorHolder = Run(WaitForTap());
  }
  Routine WaitForTap() {
    Show(SkipText(), true);
    while (!Pointer::WasReleased()) co_await NextFrame();
    Show(SkipText(), false);
    GameRelevantDatas::Instance->TapToSkipActivated = true;
  }
};
DESCRIBE(TickShowTapToSkip)

class TickStopTapToSkip : public TickBase {
  Routine Tick() override {
    StopTapToSkip();
    co_return;
  }
};
DESCRIBE(TickStopTapToSkip)

// --- what is left in the field
class TickPopRemainingBalls : public TickBase {
  Routine Tick() override {
    // Waits for at least one end of a frame, and then on until nothing is flying to its target any
    // more.
    do co_await EndOfFrame();
    while (InteractionManager::IsAnyInteractionRunning("FlyToTargetAndReplaceUI"));
    auto play = GameRelevantDatas::Instance;
    play->SetMoveAmount(0);
    std::vector<Ref<BallBase>> balls;
    // Popping destroys balls, and time passes between them, so the loop below runs over a copy and
    // passes over those that have gone meanwhile.
    for (auto& [index, ball] : BallManager::Instance->BallsByIndex) balls.push_back(ball);
    for (auto& ball : balls) {
      if (!ball) continue;
      Pop(*ball);
      // The flag is read anew after each ball, so a tap takes effect in the middle. Until then a
      // wait follows each ball; afterwards only about one in four, so that 40 balls take about 10
      // frames.
      if (!play->TapToSkipActivated) co_await Seconds(0.01f);
      else if (Random::Chance(0.25f)) co_await NextFrame();
    }
  }

  void Pop(BallBase& ball) {
    if (auto pool = ObjectPoolingManager::Instance) {
      // Comes before the ball is destroyed, because the effect takes its position. When the pool
      // has none to give, the ball still pops.
      auto effect = pool->GetGivenObjectPoolingElementType(ObjectPoolingType::LevelWinBallParticle, true);
      if (!effect.isNull()) effect.GObject->SetPosition(ball.object->Position());
    }
    ball.Destroy();
    AudioManager::Instance->SmallPopSound();
  }
};
DESCRIBE(TickPopRemainingBalls)

// --- the lamb
class TickPreWinPopupAnimation : public TickBase {
  Routine Tick() override {
    LoggingManager::CreateQALog("Level Information", "LEVEL WIN");
    co_await LeaveHay();
    if (WindowManager::Instance) co_await Cheer();
    // The ad comes after the cheering, and in a level that asks for a rating it is left out.
    if (!SpecialLevels::IsRateUsLevel(StaticPlayerPref::CurrentLevel())) co_await ShowAd();
    GameRelevantDatas::PlayAttempt = 0;
    TopBarAnimationManager::React(LambReaction::MoveIn);
  }

  Routine ShowAd() {
    StopTapToSkip();  // its text would show beside the offer that can follow
    Task<> end;
    // Only a shown ad finishes the task, so it is awaited only then; otherwise the win would hang
    // here.
    if (AdsManager::TryShowInterstitial("GameWin", "win", [end] { end.Finish(); })) co_await end;
  }

  Routine LeaveHay() {
    auto lamb = TopBarAnimationManager::Instance;
    // Read once, before the reaction, so that the movement and the time waited for it belong
    // together.
    bool isWorried = lamb && lamb->isWorriedIdle;
    TopBarAnimationManager::React(isWorried ? LambReaction::WinWorried : LambReaction::MoveOut);
    co_await Seconds(isWorried ? 1.1f : 0.8f);
  }

  // From its bale into the field, where the window has its place.
  static void LeapFromHay(const Object& window) {
    static constexpr float seconds = 0.45f, height = 0.15f;  // of the way
    auto top = TopBarAnimationManager::Instance;
    auto lamb = window.Child("Lamb");
    // If one of them is missing the leap is left out, and the lamb stays where the window has it.
    if (!top || !top->IsLive() || !lamb) return;
    lamb->Get<Frame>()->Home();  // lays the window out
    // The place in the field has to be read before the lamb is moved to the bale, as it is the
    // target of the jump. A way of 4 units gives a jump 0.6 high.
    Vector2 field = lamb->Position(), bale = top->LeaveHay();
    lamb->SetPosition(bale);
    Tween::Jump(lamb, field, height * Distance(bale, field), seconds);
  }

  // Where no popup and no map shows the coins of the win, they fly from here.
  Routine ShowCoins(Ref<Object> coins) {
    auto gifts = Goods::Owed("Level");
    // Where nothing is owed the coins stay hidden.
    if (gifts.empty() || !coins) co_return;
    co_await Seconds(0.3f);
    coins->SetActive(true);
    coins->Child("Amount")->Get<Label>()->Text = Format("+{0}", gifts[0].amount);
    co_await Seconds(0.2f);
    Goods::Give("Level", {&InOutRules::gameInAppInOutRule, coins->Child("Coin")});
  }

  Routine Cheer() {
    auto& windows = *WindowManager::Instance;
    auto window = windows.levelWinPrePopupAnimation;
    auto animator = window ? window->Get<Animator>() : nullptr;
    // Leaves before the window opens: without an animator nothing would tell when to close it.
    if (!animator) co_return;
    // A tap at an earlier win may have left it faster.
    animator->Speed = 1;
    windows.OpenWindow(window, WindowOpenOrders::TopPriority, true);
    LeapFromHay(*window);
    Show(window->Child("Coins"), false);
    // Runs beside the animation and doesn't lengthen it.
    if (LeadsToNextLevel()) Run(ShowCoins(window->Child("Coins")));
    Show(GameUIManager::Instance->WinScreenParticles, true);
    AudioManager::Instance->PlaySound(GameAudioNames::LevelWinPrePopupAnimationSound);
    co_await Seconds(0.04f);
    AudioManager::Instance->PlaySound(GameAudioNames::LevelWinConfettiEffect);
    while (animator->IsPlaying(animator->Current())) {
      // The animation isn't cut off but runs faster: at 1.5, what would have taken 3 more seconds
      // takes 2. Further taps change nothing.
      if (Pointer::WasReleased()) animator->Speed = LevelWinDogAnimationSpeed;
      co_await NextFrame();
    }
    windows.CloseWindow(window);
  }

 public:
  float LevelWinDogAnimationSpeed = 1.5f;  // after a tap
};
DESCRIBE(TickPreWinPopupAnimation, LevelWinDogAnimationSpeed)
