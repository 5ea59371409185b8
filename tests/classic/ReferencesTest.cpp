#include "../level/OpenLevel.h"
#include "classic/PrefabReferencesManager.h"

using Catalogue = OpenLevel;

// Whatever an older level can name has a ball and a picture of its own today.
TEST_F(Catalogue, HasAllKindsOfTheOlderLevels) {
  Open("");
  auto& references = *PrefabReferencesManager::Instance;
  auto check = [&](const BallTypeData& type, Sprite icon) {
    EXPECT_TRUE(references.FindPrefabBasedOnBallType(type)) << type.MainType;
    EXPECT_TRUE(icon) << type.MainType << " " << type.SubType;
  };
  for (int colour = 1; colour <= int(NormalBallType::Pink); ++colour) {
    auto type = NormalBallType(colour);
    check(GetNormalBallTypeData(type), references.GetNormalBallSpriteBasedOnNormalBallType(type));
    check(GetSpecialBallTypeData(SpecialBallType::Disco, type),
          references.GetSpecialBallSpriteBasedOnSpecialBallType(SpecialBallType::Disco, type));
    for (auto [kind, variants] : {std::pair(MissionBallType::ColoredCollect, int(ColorCollectEnum::Mango)),
                                  {MissionBallType::ColoredCollectWater, 1}})
      for (int variant = 1; variant <= variants; ++variant)
        check(GetMissionBallTypeData(kind, variant, type),
              references.GetMissionBallSpriteBasedOnMissionBallTypeAndEnum(kind, variant, colour));
  }
  for (auto type :
       {ObstacleBallType::Ice, ObstacleBallType::Rock, ObstacleBallType::Unbreakable, ObstacleBallType::TNT})
    check(GetObstacleBallTypeData(type, {}), references.GetObstacleBallSpriteBasedOnObstacleBallType(type));

  const std::pair<MissionBallType, int> goals[] = {
      {MissionBallType::Collect, int(CollectEnum::Reaping_Flower_Yellow2)},
      {MissionBallType::LineCollect, int(LineCollectEnum::BabyGoose)},
      {MissionBallType::FragileCollect, int(FragileCollectEnum::Mushroom_12)},
      {MissionBallType::Harvest, int(HarvestCollectEnum::Flower_Yellow2)},
      {MissionBallType::OpenClose, int(OpenCloseEnum::Butterfly_PurpleYellow)},
      {MissionBallType::Chest, 1},
      {MissionBallType::PowerUpCollect, 1},
      {MissionBallType::UnderCollect, 1},
      {MissionBallType::InfectedBallSource, 1},
      {MissionBallType::LineInBush, 1},
      {MissionBallType::Boulder, 1}};
  for (auto [kind, variants] : goals)
    for (int variant = 1; variant <= variants; ++variant)
      check(GetMissionBallTypeData(kind, variant, {}),
            references.GetMissionBallSpriteBasedOnMissionBallTypeAndEnum(kind, variant, 0));
}
