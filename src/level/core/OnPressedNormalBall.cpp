#include "level/core/OnPressedNormalBall.h"

#include "level/core/GameInputManager.h"

DESCRIBE(OnPressedNormalBall, MinimumMatchAmount, PopSound)

void OnPressedNormalBall::OnEnabled() {
  GameInputManager::Instance->OnClickedScreen.Add(this, &OnPressedNormalBall::Press);
}

void OnPressedNormalBall::Press(const std::vector<Hit>& hits) {
  Ref<BallBase> ball;
  for (auto& hit : hits)
    if (auto body = hit.collider->GetBody(); body && !hit.collider->IsArea) ball = body->Get<BallBase>();
  if (!ball || !ball->canAcceptInput || !ball->isInteractable || ball->isDestroyed) return;

  auto group = BallManager::Instance->GetAllSimilarBallsWithSameSubType(ball);
  for (auto& each : group) each->isChecked = false;
  if (int(group.size()) < MinimumMatchAmount) return;
  BallActionData pressed;
  pressed.isFromUserInput = true;
  for (auto& each : group) each->Explode(pressed);
  Run(PlayPops(int(group.size())));
}

Routine OnPressedNormalBall::PlayPops(int groupSize) {
  int pops = groupSize < 5 ? 2 : groupSize < 8 ? 4 : 5;
  float pause = groupSize < 5 ? 0.128f : 0.08f;
  for (int i = 0; i < pops; ++i) {
    if (i) co_await Seconds(pause);
    PopSound.Play({.pitch = 1 + 0.06f * float(i)});
  }
}
