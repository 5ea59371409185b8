/*
 * Counts down the hits that a ball still takes and shows them by its picture. The count lies in
 * data, which is also what the level file stores. The info asset hands over the pictures through
 * Wear, and each hit goes through OnExplodeBreakableBall, which either lowers the count or
 * destroys the ball.
 */
#include "level/balls/BreakableBall.h"

#include "engine/View.h"
#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/OnExplodeBreak.h"
#include "level/files/AdditionalData.h"

DESCRIBE(BreakableBallData, AmountToDestroy)
DESCRIBE(BreakableBall, data, BallSR, SetDestroyAmount, GetDestroyAmount)
DESCRIBE(BallRock)
DESCRIBE(BallIce)

int BreakableBall::Worth(const ScoresEditorClass& scores) const { return scores.singleScore; }
// Changes the count only; the picture follows with the next Wear or SetDestroyAmount.
void BreakableBall::ReadOwnData(const std::string& json) { data = ReadAdditionalData<BreakableBallData>(json); }
std::string BreakableBall::OwnData() const { return ToJson(data); }

void BreakableBall::SetDestroyAmount(int hits) {
  data.AmountToDestroy = hits;
  ShowHitsLeft();
}
void BreakableBall::Wear(std::vector<Sprite> spritesByHits) {
  sprites = std::move(spritesByHits);
  ShowHitsLeft();
}
void BreakableBall::ShowHitsLeft() {  // more hits than pictures look like the most of them
  // With 3 pictures, 5 hits left are clamped to 3 and show index 2, while 1 hit shows index 0. The
  // list must not be empty, as clamp needs an upper bound of at least 1.
  if (!sprites.empty()) BallSR->Sprite = sprites[std::clamp(data.AmountToDestroy, 1, int(sprites.size())) - 1];
}

class BreakableBallInfoSO : public BaseBallInfoAsset {
 public:
  std::vector<Sprite> SpriteList;  // by hits left
};
DESCRIBE(BreakableBallInfoSO, SpriteList)

class ApplyBreakableBallSO : public ApplyBallInfo<BreakableBall, BreakableBallInfoSO> {
  void Apply(Ref<BreakableBall> ball, Ref<BreakableBallInfoSO> info) override { ball->Wear(info->SpriteList); }
};
DESCRIBE(ApplyBreakableBallSO)

class OnExplodeBreakableBall : public OnExplodeBreak {
  // From 2 hits left the ball goes to 1 and stays; from 1 it goes to 0 and is destroyed.
  void Break() override {
    auto ball = Get<BreakableBall>();
    int left = ball->GetDestroyAmount() - 1;
    if (left < 1) return ball->Destroy();
    ball->SetDestroyAmount(left);
    // The ball outlives this hit, so it must not count as destroyed: BallPress, for one, ignores
    // taps on balls with this flag.
    ball->isDestroyed = false;
  }

 public:
  OnExplodeBreakableBall() : OnExplodeBreak(GameAudioNames::ObstacleBallRockExplosionSound) {}
};
DESCRIBE(OnExplodeBreakableBall)
