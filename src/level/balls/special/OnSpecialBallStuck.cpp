// Brings a special ball back that has ended up out of sight, for players would miss it: it flies to a ball that they
// can see, or to where balls fall in.
#include "engine/Tween.h"
#include "level/balls/BallManager.h"
#include "level/balls/special/IOnSpecialBallStuck.h"
#include "level/core/GameStateManager.h"
#include "level/view/LevelFieldsManager.h"

class OnSpecialBallStuck : public Component, public IOnSpecialBallStuck {
 public:
  std::string _mainBallTypeSpawnNear;
  Template _trailTemplate;

 private:
  void OnStart() override {
    auto fields = LevelFieldsManager::Instance;
    int field = Get<BallBase>()->FieldIndex;
    bool isWaitingForItsField = fields && field >= 0 && field <= fields->CurrentFieldIndex;
    if (!isWaitingForItsField) Run(CheckWhenPlayBegins());
  }
  void OnDisabled() override { EndFlight(); }

  void CheckVisibilityAndFindPlace() override {
    // A routine stopped in mid-flight never reaches its own EndFlight, so that is called here;
    // otherwise the tween would go on and the ball would stay held.
    StopRoutines();
    EndFlight();
    Run(CheckUntilVisible());
  }
  void StartMoveToPlaceWithAnimation(Vector2 target, float waitTime) override {
    StopRoutines();
    EndFlight();
    Run(FlyLater(target, waitTime));
  }
  Routine FlyLater(Vector2 target, float waitTime) {
    co_await Seconds(waitTime);
    co_await Fly(target);
  }

  Routine CheckWhenPlayBegins() {
    while (GameStateManager::Instance->GetGameState() != GameState::Play) co_await NextFrame();
    co_await CheckUntilVisible();
  }

  // Waits before each look, so a ball that is still falling gets time to arrive. After a flight it
  // looks again, until the ball is visible, destroyed or can't be interacted with.
  Routine CheckUntilVisible() {
    static constexpr float secondsToComeToRest = 3;
    for (;;) {
      co_await Seconds(secondsToComeToRest);
      auto ball = Get<BallBase>();
      if (ball->isVisible || ball->isDestroyed || !ball->isInteractable()) co_return;
      // If no place is found the ball "flies" to where it already is, and the next round tries
      // again.
      co_await Fly(BallManager::Instance->FindPlaceInSight(_mainBallTypeSpawnNear).value_or(object->Position()));
    }
  }

  // In an arc to one side. Nothing can hit or push it on its way.
  Routine Fly(Vector2 to) {
    static constexpr float seconds = 0.47f, bend = 0.2f;
    from = object->Position();
    way = to - from;
    // The arc is as high as a fifth of the way is long. From (0, 0) to (10, 0), the middle of the
    // path lies at (5, 2) or (5, -2); at part 0 and 1 the term is zero, so both ends are exact.
    aside = way.Turned(90) * (Random::Chance(0.5f) ? bend : -bend);
    Get<BallBase>()->Hold(BallHold::Flight);
    isFlying = true;
    if (_trailTemplate) trail = _trailTemplate.Create(from, object);
    flight = Tween::Value(object, 0, 1, seconds, [this](float part) {
               object->SetPosition(from + way * part + aside * (4 * part * (1 - part)));
             }).Ease(Ease::InQuad);
    co_await flight;
    EndFlight();
  }
  void EndFlight() {
    // Clears the flag and goes on only if it was set, so each Hold gets one LetGo, whether the
    // flight ends by itself, is replaced or the ball is disabled.
    if (!std::exchange(isFlying, false)) return;
    flight.Stop();
    if (trail) trail->Destroy();
    Get<BallBase>()->LetGo(BallHold::Flight);
  }

  Vector2 from, way, aside;
  bool isFlying = false;
  Tween flight;
  Ref<Object> trail;
};
DESCRIBE(OnSpecialBallStuck, _mainBallTypeSpawnNear, _trailTemplate, CheckVisibilityAndFindPlace,
         StartMoveToPlaceWithAnimation)
