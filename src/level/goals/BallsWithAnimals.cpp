/*
 * Takes a ball that hides an animal from its first look to its opening. Applying the kind calls
 * Wear, which sets the pictures and the number of hits. Each explosion then shows an effect and
 * calls TakeHit, which counts down, changes the picture and opens the ball at the end. A bush also
 * shows the look of what is inside it.
 */
#include "level/goals/BallsWithAnimals.h"

#include "engine/View.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/ShowBriefly.h"
#include "level/files/AdditionalData.h"
#include "level/goals/BallMissionLineCollect.h"

DESCRIBE(BallWithAnimalInfoSO, SpriteList)
DESCRIBE(MissionLineInBushBallInfoSO)
DESCRIBE(MissionLineInEggBallInfoSO)
DESCRIBE(BallWithAnimalData, AmountToDestroy, MainTypeToSpawn, SubTypeToSpawn)
DESCRIBE(BallWithAnimal, data, CoverSR, AmountToDestroy, SpawnAmount, IsPinned)
DESCRIBE(BallLineInBush, ToBeSpawnedLineCollectParent, LineCollectObj)
DESCRIBE(BallLineInEgg)

void BallWithAnimal::ReadOwnData(const std::string& json) { data = ReadAdditionalData<BallWithAnimalData>(json); }
std::string BallWithAnimal::OwnData() const { return ToJson(data); }

void BallWithAnimal::Wear(std::vector<Sprite> spritesByHits) {
  sprites = std::move(spritesByHits);
  // The number of pictures replaces the count read from the level file, so calling Wear again
  // makes the ball whole again.
  data.AmountToDestroy = int(sprites.size());
  ShowHitsLeft();
}
void BallWithAnimal::ShowHitsLeft() {
  int hits = std::min(data.AmountToDestroy, int(sprites.size()));  // an unknown kind has no pictures
  if (hits > 0) CoverSR->Sprite = sprites[std::size_t(hits - 1)];
}

void BallWithAnimal::TakeHit() {
  --data.AmountToDestroy;
  // At 0 this changes nothing, and the picture for one hit left stays on.
  ShowHitsLeft();
  if (data.AmountToDestroy > 0) return;
  // The ball is marked as destroyed and its collider is off before Open runs, so what comes out
  // doesn't find the cover still in its way.
  isDestroyed = true;
  Get<::Collider>()->SetEnabled(false);
  Open();
}

void BallLineInBush::Wear(std::vector<Sprite> spritesByHits) {
  BallWithAnimal::Wear(std::move(spritesByHits));
  // Without this, a second Wear would leave the earlier animal's look beside the new one.
  if (LineCollectObj) LineCollectObj->Destroy();
  auto [mainType, subType] = Inside();
  if (auto animal = dynamic_cast<MissionLineCollectBallInfoSO*>(InfoOf(mainType, subType).Get()))
    LineCollectObj = animal->CreateLook(ToBeSpawnedLineCollectParent);
}

class ApplyBallWithAnimalSO : public ApplyBallInfo<BallWithAnimal, BallWithAnimalInfoSO> {
  void Apply(Ref<BallWithAnimal> ball, Ref<BallWithAnimalInfoSO> info) override { ball->Wear(info->SpriteList); }
};
DESCRIBE(ApplyBallWithAnimalSO)

class OnExplodeBallWithAnimal : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    // The exchange gives back the old value, so the first hit shows FirstHitTemplate and later
    // ones HitTemplate.
    ShowBriefly(std::exchange(isHit, true) ? HitTemplate : FirstHitTemplate, object->Position());
    Get<BallWithAnimal>()->TakeHit();
    return true;
  }
  bool isHit = false;

 public:
  Template FirstHitTemplate, HitTemplate;  // what flies off
};
DESCRIBE(OnExplodeBallWithAnimal, FirstHitTemplate, HitTemplate)
