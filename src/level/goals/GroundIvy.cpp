/*
 * Twines ivy around balls while they overlap the patch, and keeps them in a list so that only
 * those it has twined are let go, when they leave or when the patch is disabled.
 */
#include "level/goals/GroundIvy.h"

#include "level/balls/IIvyAnim.h"

DESCRIBE(GroundIvy, IvyTemplateObj)

void GroundIvy::OnOverlapBegin(Ref<Collider> other) {
  auto ivy = other->Get<IIvyAnim>();  // on the ball itself, not on its reach
  if (!ivy || !IvyTemplateObj) return;
  twined.push_back(other->Get<BallBase>());
  ivy->IncreaseIvyCount(1);
  ivy->SetIvyTemplate(IvyTemplateObj);
  ivy->IvyTwine();
}

static void LetGoOf(const Ref<BallBase>& ball) {
  if (!ball) return;
  auto ivy = ball->Get<IIvyAnim>();
  ivy->DecreaseIvyCount(1);
  ivy->IvyUnTwine();
}
void GroundIvy::OnOverlapEnd(Ref<Collider> other) {
  if (auto ball = other->Get<BallBase>(); std::erase(twined, ball) > 0) LetGoOf(ball);
}
void GroundIvy::OnDisabled() {  // the patch has been cleared
  // The list is emptied first, so an overlap that ends meanwhile finds nothing to let go a second
  // time.
  for (auto& ball : std::exchange(twined, {})) LetGoOf(ball);
}
