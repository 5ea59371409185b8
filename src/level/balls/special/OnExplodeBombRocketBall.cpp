// A bomb and a rocket in one: several rockets fly side by side into each direction.
#include "app/audio/AudioManager.h"
#include "level/balls/special/ISpecialMergeMainAndSubTypes.h"
#include "level/balls/special/RocketRows.h"
#include "level/balls/special/SpecialExplosion.h"

class OnExplodeBombRocketBall : public SpecialExplosion, public ISpecialMergeMainAndSubTypes {
 public:
  OnExplodeBombRocketBall() : SpecialExplosion({"BombRocketExplosion", "BoosterExplosion", "Game"}) {}

  std::vector<float> RotationsOfRocketsToSend;           // degrees, from the ball's own
  int NumberOfExtraRockets = 3;                          // side by side
  float RocketsDistanceAmount = 0.2f;                    // metres between two of them
  Template RocketFlyTemplate, RocketFlyReducedTemplate;  // the second when a disco ball has set it off
  BombRocketBallExplosionAreaProperties ExplosionAreaProperties;
  MainAndSubType firstMainAndSubType;  // whose rockets they count as; a merge decides on it

 private:
  void SetFirstAndSecondMergedSpecialBallsMainAndSubTypes(MainAndSubType first, MainAndSubType) override {
    firstMainAndSubType = std::move(first);
  }

  Routine GoOff(BallActionData data) override {
    AttachedBall()->Hold(BallHold::Explosion);
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::RocketExplosion, {.pitch = 1.2f});
    bool isByDisco = data.LastInteractedBallMainType == "Disco";
    RocketRows rows{isByDisco ? RocketFlyReducedTemplate : RocketFlyTemplate,
                    firstMainAndSubType,
                    RotationsOfRocketsToSend,
                    ExplosionAreaProperties,
                    NumberOfExtraRockets,
                    RocketsDistanceAmount};
    for (float& rotation : rows.rotations) rotation += object->Rotation();
    rows.Send(SearchBoosters());
    co_return;
  }
};
DESCRIBE(OnExplodeBombRocketBall, RotationsOfRocketsToSend, NumberOfExtraRockets, RocketsDistanceAmount,
         RocketFlyTemplate, RocketFlyReducedTemplate, ExplosionAreaProperties, firstMainAndSubType)
