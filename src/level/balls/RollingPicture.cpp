/*
 * With the ball at 90 degrees and Lean 30, the picture stands at 60.
 */
#include "level/balls/RollingPicture.h"

#include "level/balls/BallBase.h"

DESCRIBE(RollingPicture, Lean)

void RollingPicture::OnLateUpdate() {
  if (auto ball = object->GetInParents<BallBase>()) object->SetRotation(ball->object->Rotation() - Lean);
}
