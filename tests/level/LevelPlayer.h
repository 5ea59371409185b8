// Plays a level by taps on the screen, as somebody does who waits until the balls lie still.
#pragma once
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/Time.h"
#include "engine/View.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/balls/SpecialBall.h"
#include "level/core/BallManager.h"
#include "level/core/GameStateManager.h"
#include "level/goals/BallMissionColorCollect.h"
#include "level/goals/IBallContainer.h"
#include "level/goals/MissionsManager.h"

// Looks for the ball with the most worth, taps it where the camera shows it, and waits before it
// looks again. It reads the state of the game from the managers but acts only through taps and
// clicks, so a win here is one that a player could have.
class LevelPlayer {
 public:
  enum class Taps { WhatGoalsNeed, LargestGroup, Anything };

  static bool Wins(int level, int seed, Taps taps = Taps::WhatGoalsNeed) {
    // Each try has its own world. Seed and level are set before the scene loads, because loading
    // already uses them.
    TestWorld world;
    Random::Seed(std::uint32_t(seed));
    StaticPlayerPref::SetCurrentLevel(level);
    Scenes::Load("LevelCommon").Forget();
    return LevelPlayer(world, taps).WinsTheNextLevel();
  }

  // Keeps a reference, so the world has to outlive the player.
  explicit LevelPlayer(TestWorld& world, Taps taps = Taps::WhatGoalsNeed) : world(world), taps(taps) {}

  // Waits up to 30 seconds for play to begin and clicks the OK button whenever it is there. Then
  // come at most 60 taps, each followed by up to 2 seconds in steps of 0.1, which end early when
  // the state changes. A level that is still running after that counts as not won.
  bool WinsTheNextLevel() {
    for (int seconds = 0; State() != GameState::Play && seconds < 30; ++seconds) {
      world.Play(1);
      if (auto okay = Scenes::Find("Button_Rectangle_Green_OK_Variant")) okay->Get<Button>()->Click();
    }
    world.Play(5);
    for (int count = 0; count < 60 && State() == GameState::Play; ++count) {
      // Without a ball to tap, all are on their way to the next field.
      if (auto ball = BestBall()) world.Tap(Camera()->ToScreen(ball->object->Position()));
      for (int i = 0; i < 20 && State() == GameState::Play; ++i) world.Play(0.1f);
    }
    return State() == GameState::Win;
  }

 private:
  using Group = std::vector<Ref<BallBase>>;

  static GameState State() {
    auto state = GameStateManager::Instance;
    // Before the scene has loaded there is no manager; Blank then keeps the loop above waiting.
    return state ? state->CurrentGameState : GameState::Blank;
  }
  static Ref<::Camera> Camera() { return Scenes::Find("Game camera")->Get<::Camera>(); }

  static bool IsWanted(const BallBase& ball) {
    return std::ranges::any_of(MissionsManager::Instance->MissionEntries->Entries, [&](auto& goal) {
      return goal.CanIncreaseMissionCurrentAmount(ball.MainType, ball.SubType);
    });
  }
  static bool Ripens(const BallBase& ball, const BallBase& other) {
    auto plant = other.Get<BallMissionColorCollect>();
    // Only a plant cares about the colour beside it; for other balls any group will do.
    return !plant || plant->MissionColorCollectData.SubTypeGetAffectedFrom == ball.SubType;
  }
  static bool IsWorthIt(const BallBase& ball, const BallBase& other) {
    return other.Get<IBallContainer>() || (IsWanted(other) && Ripens(ball, other));
  }
  // What a group is good for: wanted balls in it and beside it, and otherwise its size.
  static int WorthForGoals(const Group& group) {
    // The size decides only between groups that serve the goals equally well, as each hit counts
    // 100. Three unwanted reds beside a wanted rock are worth 103, or 203 if two of them touch it;
    // three wanted reds are worth 303.
    int worth = int(group.size());
    for (auto& ball : group) {
      if (IsWanted(*ball)) worth += 100;
      for (auto& [index, other] : ball->Neighboors)
        if (other && other->MainType != "Normal" && IsWorthIt(*ball, *other)) worth += 100;
    }
    return worth;
  }
  int Worth(const Group& group) {
    if (taps == Taps::Anything) return dice.Range(1, 1000);
    return taps == Taps::LargestGroup ? int(group.size()) : WorthForGoals(group);
  }
  int WorthOfSpecial(const BallBase& ball) {  // disco balls pop all of their colour
    static constexpr int least = 50;
    int worth = Worth(BallManager::Instance->GetBallsByMainAndSubType("Normal", ball.SubType));
    // At least 50 puts a special ball before small groups that help no goal, and below a group
    // with even one hit. Random taps take the drawn number as it is.
    return taps == Taps::Anything ? worth : std::max(least, worth);
  }
  Ref<BallBase> BestBall() {
    Ref<BallBase> best;
    // Starts at 0 and asks for more than that, so a ball without worth is not chosen and the
    // result may be empty. Of equals, the first stays.
    int most = 0;
    float middle = Camera()->object->Position().y;
    auto& balls = *BallManager::Instance;
    for (auto& [index, ball] : balls.BallsByIndex) {
      bool isInSight = std::abs(ball->object->Position().y - middle) < 6.5f;
      // Collecting a group marks its balls as checked, so each group is weighed once and not again
      // for every ball in it.
      if (ball->isChecked || !isInSight || !ball->canAcceptInput) continue;
      int worth = ball->Get<SpecialBall>() ? WorthOfSpecial(*ball) : 0;
      if (ball->MainType == "Normal") {
        auto group = balls.GetAllSimilarBallsWithSameSubType(ball);
        // A single ball can't be popped by a tap, so it is worth nothing.
        worth = group.size() < 2 ? 0 : Worth(group);
      }
      if (worth > most) most = worth, best = ball;
    }
    // The marks have to go before the next search, which would otherwise pass over these balls.
    balls.TurnBallsIsCheckedTrueToFalse();
    return best;
  }

  TestWorld& world;
  Taps taps;
  Dice dice;
};
