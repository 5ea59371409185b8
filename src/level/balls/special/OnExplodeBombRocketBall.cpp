// A bomb and a rocket in one: several rockets fly side by side into each direction.
#include "app/audio/AudioManager.h"
#include "level/balls/special/ISpecialMergeMainAndSubTypes.h"
#include "level/balls/special/RocketFly.h"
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

  // How far aside of the middle each one flies. With an even number one of them has no partner on the other side.
  float AsideOf(int rocket) const {
    int half = NumberOfExtraRockets / 2;
    bool isOdd = NumberOfExtraRockets % 2 == 1;
    return RocketsDistanceAmount * (float(rocket) - float(half) * (isOdd ? 1 : 0.5f));
  }

  Ref<BallBase> FindNextBooster() {
    auto search = SearchBoosters();
    auto& area = ExplosionAreaProperties;
    float halfWidth = area.AffectedAreaSize + std::abs(AsideOf(0));
    for (float rotation : RotationsOfRocketsToSend)
      search.AlongPath(Vector2{area.FlightSpeed * area.FlightTime, 0}.Turned(object->Rotation() + rotation), halfWidth);
    return search.Next();
  }

  Routine GoOff(BallActionData data) override {
    Get<Body>()->Type = BodyType::Static;
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::RocketExplosion, {.pitch = 1.2f});
    auto next = FindNextBooster();
    Template rocket = data.LastInteractedBallMainType == "Disco" ? RocketFlyReducedTemplate : RocketFlyTemplate;
    for (float rotation : RotationsOfRocketsToSend)
      for (int i = 0; i < NumberOfExtraRockets; ++i) Send(rocket, object->Rotation() + rotation, AsideOf(i), next);
    co_return;
  }

  void Send(Template rocket, float rotation, float aside, Ref<BallBase> next) {
    auto flight = rocket.Create<RocketFly>(object->Position() + Vector2{0, aside}.Turned(rotation));
    flight->object->SetRotation(rotation);
    flight->SetOrigin(firstMainAndSubType.MainType, firstMainAndSubType.SubType, nullptr);
    flight->TriggerOnly(next);
    flight->Area = ExplosionAreaProperties;
    flight->StartFlight(std::make_shared<std::vector<int>>());
  }
};
DESCRIBE(OnExplodeBombRocketBall, RotationsOfRocketsToSend, NumberOfExtraRockets, RocketsDistanceAmount,
         RocketFlyTemplate, RocketFlyReducedTemplate, ExplosionAreaProperties, firstMainAndSubType)
