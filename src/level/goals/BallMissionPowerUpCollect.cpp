// Bales of hay: each hit pulls them further apart. They take as many as there are pictures.
#include "engine/View.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/OnExplodeBreak.h"
#include "level/files/AdditionalData.h"

class MissionPowerUpCollectBallInfoSO : public BaseBallInfoAsset {
 public:
  std::vector<Sprite> SpriteList;  // by hits left
};
DESCRIBE(MissionPowerUpCollectBallInfoSO, SpriteList)

struct BallMissionPowerUpCollectData {  // in the level file
  int AmountToDestroy = 0;              // hits left; 0: none so far
};
DESCRIBE(BallMissionPowerUpCollectData, AmountToDestroy)

class BallMissionPowerUpCollect : public BallBase {
 public:
  void Wear(std::vector<Sprite> spritesByHits) {
    sprites = std::move(spritesByHits);
    int most = int(sprites.size());
    // A count below 1 means that no hits are stored, so the ball starts with as many as it has
    // pictures; a stored count above that is cut down to it. With four pictures, 0 becomes 4, 3
    // stays 3 and 9 becomes 4.
    data.AmountToDestroy = data.AmountToDestroy < 1 ? most : std::min(data.AmountToDestroy, most);
    ShowHitsLeft();
  }
  void TakeHit() {
    // Counts before it tests, so the hit that brings the count to 0 destroys the ball. Without
    // pictures Wear leaves the count at 0, and the first hit already ends it.
    isDestroyed = --data.AmountToDestroy < 1;
    if (isDestroyed) Destroy();
    else ShowHitsLeft();
  }

  Ref<Picture> CollectSR;
  BallMissionPowerUpCollectData data;

 private:
  // Has to run before Wear: a count read later would be neither cut to the number of pictures nor
  // shown.
  void ReadOwnData(const std::string& json) override { data = ReadAdditionalData<BallMissionPowerUpCollectData>(json); }
  std::string OwnData() const override { return ToJson(data); }
  void ShowHitsLeft() {
    int hits = std::min(data.AmountToDestroy, int(sprites.size()));  // an unknown kind has no pictures
    // The picture for n hits left is at index n - 1, so the list runs from nearly gone to
    // untouched.
    if (hits > 0) CollectSR->Sprite = sprites[std::size_t(hits - 1)];
  }
  std::vector<Sprite> sprites;
};
DESCRIBE(BallMissionPowerUpCollect, CollectSR, data)

class ApplyMissionPowerUpCollectSO : public ApplyBallInfo<BallMissionPowerUpCollect, MissionPowerUpCollectBallInfoSO> {
  void Apply(Ref<BallMissionPowerUpCollect> ball, Ref<MissionPowerUpCollectBallInfoSO> info) override {
    ball->Wear(info->SpriteList);
  }
};
DESCRIBE(ApplyMissionPowerUpCollectSO)

class OnExplodeMissionPowerUpCollect : public OnExplodeBreak {
  void Break() override { Get<BallMissionPowerUpCollect>()->TakeHit(); }

 public:
  OnExplodeMissionPowerUpCollect() : OnExplodeBreak(GameAudioNames::BushBreak) {}
};
DESCRIBE(OnExplodeMissionPowerUpCollect)
