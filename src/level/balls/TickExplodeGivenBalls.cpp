/*
 * Takes the balls of a tap from the looper's data, waits until no earlier explosion is running,
 * then raises them as one event. Components on the same object answer it: one pops the coloured
 * balls and hits their neighbours, the other sets off a special ball. Both find the event through
 * Get when they are enabled, so they need this tick beside them.
 */
#include "level/balls/TickExplodeGivenBalls.h"

#include "app/audio/AudioManager.h"
#include "level/balls/BallNormal.h"
#include "level/balls/MainOneToManySubTypes.h"
#include "level/core/GameLooperManager.h"
#include "level/core/InteractionManager.h"

DESCRIBE(TickExplodeGivenBalls, BallsToBeExploded)

Routine TickExplodeGivenBalls::Tick() {
  // The exchange leaves an empty list behind, so the same tap isn't handed out twice, and balls
  // added during the wait below stay for the next Tick.
  BallsToBeExploded = std::exchange(GameLooperManager::Instance->LooperData.BallsToBeExploded, {});
  while (InteractionManager::IsAnyInteractionRunning("ExplodeGivenBalls")) co_await NextFrame();
  ExplodeGivenBalls.Raise(BallsToBeExploded);
}

// Pops the coloured balls, and hits what touched them: once for each colour, however many balls it touched.
class ExplodeNormalBalls : public Component {
 public:
  std::vector<MainOneToManySubTypes> TypesToHit;  // none: all
  bool HitsIce = true;                            // on coloured balls
  bool HitsHidden = true;                         // what is out of sight, too

 private:
  void OnEnabled() override {
    Get<TickExplodeGivenBalls>()->ExplodeGivenBalls.Add(this, &ExplodeNormalBalls::CheckNormalBalls);
  }

  void CheckNormalBalls(const std::vector<Ref<BallBase>>& balls) {
    // The inner key is the neighbour's index. A ball that touches three red balls is entered once
    // under red; one that touches a red and a blue ball is entered under both and hit twice.
    OrderedMap<std::string, OrderedMap<int, Ref<BallBase>>> nearby;  // by the colour that touches them
    for (auto& ball : balls) {
      if (!ball || !ball->Get<BallNormal>()) continue;
      auto& touched = nearby[ball->SubType];
      // Neighbours are noted before the ball explodes, while its list still describes the field as
      // it was tapped.
      for (auto& [index, neighbour] : ball->Neighboors) touched[index] = neighbour;
      ball->Explode(BallActionData::ByPlayer());
    }
    // Counts the whole list, including entries that the loop above skipped.
    AudioManager::Instance->GroupPopSound(int(balls.size()));
    for (auto& [colour, touched] : nearby) {
      auto hit = BallActionData::ByPlayer();
      hit.SetLastInteractedBall("Normal", colour);
      for (auto& [index, ball] : touched)
        if (ball && IsHit(*ball)) ball->GetAffectedByNeighborWithPermission(hit);
    }
  }

  bool IsHit(const BallBase& ball) const {
    // A switch only shuts balls out when it is off. With both on, the type list alone decides.
    if ((!HitsIce && ball.IsHeldBy(BallHold::Ice)) || (!HitsHidden && !ball.isVisible)) return false;
    return TypesToHit.empty() || MatchesAny(TypesToHit, ball.MainType, ball.SubType);
  }
};
DESCRIBE(ExplodeNormalBalls, TypesToHit, HitsIce, HitsHidden)

// Sets off the first ball of its kinds.
class ExplodeSpecialBalls : public Component {
  void OnEnabled() override {
    Get<TickExplodeGivenBalls>()->ExplodeGivenBalls.Add(this, &ExplodeSpecialBalls::CheckSpecialBalls);
  }
  void CheckSpecialBalls(const std::vector<Ref<BallBase>>& balls) {
    // Returns at the first match, so later balls in the list aren't set off from here, even if
    // their kind fits.
    for (auto& ball : balls)
      if (ball && std::ranges::count(mainTypesToExplode, ball->MainType) > 0)
        return ball->Explode(BallActionData::ByPlayer());
  }

 public:
  std::vector<std::string> mainTypesToExplode;
};
DESCRIBE(ExplodeSpecialBalls, mainTypesToExplode)
