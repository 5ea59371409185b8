/*
 * Moves the arrow over the row with tweens and, in each frame, takes the multiplier of the box
 * nearest to it. After Stop the arrow rests, so rewardedStarCount keeps the value under it.
 */
#include "ads/RewardedArrow.h"

#include "engine/Interface.h"
#include "engine/Text.h"

DESCRIBE(RewardedStarCount, starCount)
DESCRIBE(RewardedArrow, rewardedStarCount, Row, Sweep, Stop)

static constexpr float secondsAcross = 1.2f;
static constexpr float edge = 28;  // that it keeps from the ends of the row

void RewardedStarCount::OnAwake() { object->GetInChildren<Label>()->Text = Format("x{0}", starCount); }

// The first leg covers half the way in half the time, so the speed stays even: in a row 500 wide,
// 222 in 0.6 seconds, then 444 in 1.2.
void RewardedArrow::Sweep() {
  auto home = Get<Frame>()->Home();
  Vector2 way{Row->Get<Frame>()->Area().Size().x / 2 - edge, 0};
  movement = Tween::MoveLocal(object, home + way, secondsAcross / 2).Ease(Ease::Linear).Then([this, home, way] {
    movement = Tween::MoveLocal(object, home - way, secondsAcross).Ease(Ease::Linear).Loop(-1, true);
  });
}

void RewardedArrow::OnUpdate() {
  auto distance = [this](const Ref<Object>& box) { return std::abs(box->Position().x - object->Position().x); };
  auto boxes = Row->Children();
  auto nearest = std::ranges::min_element(boxes, {}, distance);
  if (nearest != boxes.end()) rewardedStarCount = (*nearest)->Get<RewardedStarCount>()->starCount;
}

// Sweep reckons from home, so the arrow must be back there before the next one.
void RewardedArrow::OnDisabled() {
  Stop();
  object->SetLocalPosition(Get<Frame>()->Home());
}
