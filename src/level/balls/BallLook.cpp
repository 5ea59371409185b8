// Keeps a ball's picture nearly upright, so that light and emblem stay readable, and squashes it when it lands.
#include "engine/Physics.h"
#include "engine/Tween.h"
#include "engine/View.h"
#include "level/core/BallBase.h"

class BallLook : public Component {
 private:
  void OnEnabled() override {
    ball = object->GetInParents<BallBase>();
    ball->GetActionByName("OnContactEnter").Add(this, &BallLook::Land);
    lastTurn = ball->object->Rotation();
  }

  // A rolling ball leans with its turning and rights itself.
  void OnLateUpdate() override {
    float turn = ball->object->Rotation();
    float righted = lean * std::max(0.0f, 1 - RightingSpeed * Time::Delta());
    lean = std::clamp(righted + std::remainder(turn - lastTurn, 360.0f), -MostLean, MostLean);
    lastTurn = turn;
    object->SetRotation(lean);
  }

  bool Land(const BallActionData& data) {
    if (data.ContactData.speed < SpeedThatSquashes || squash.IsRunning()) return false;
    squash = Run(Squash());
    return true;
  }
  Routine Squash() {
    co_await Tween::Scale(object, {1 + SquashPart, 1 - SquashPart}, 0.06f).Ease(Ease::OutQuad);
    co_await Tween::Scale(object, {1, 1}, 0.12f).Ease(Ease::OutBack);
  }

  Ref<BallBase> ball;
  float lean = 0, lastTurn = 0;
  Running squash;

 public:
  float MostLean = 14;      // degrees
  float RightingSpeed = 3;  // part of the lean that goes in a second
  float SpeedThatSquashes = 3, SquashPart = 0.08f;
};
DESCRIBE(BallLook, MostLean, RightingSpeed, SpeedThatSquashes, SquashPart)
