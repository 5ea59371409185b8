/*
 * Goes through the kinds of ball that the classic enums name, converts them to today's main type
 * and subtype and looks both up. The conversion functions take a kind, in places with a variant
 * and a colour, and the check does the two lookups for whatever they return.
 */
#include "../level/OpenLevel.h"
#include "classic/BallTypeData.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/goals/GoalIcons.h"

using Catalogue = OpenLevel;

// Whatever an older level can name has a ball and a picture of its own today.
TEST_F(Catalogue, HasAllKindsOfTheOlderLevels) {
  Open("");
  auto check = [](const BallTypeData& type) {
    EXPECT_TRUE(BallTypesDataManager::Instance->GetBallTemplateByType(type.MainType)) << type.MainType;
    EXPECT_TRUE(GoalIconOf(type.MainType, type.SubType)) << type.MainType << " " << type.SubType;
  };
  // Counts from 1 up to and including the last colour named here. A colour added behind Pink, or a
  // variant behind Mango, stays unchecked until the bound is moved.
  for (int colour = 1; colour <= int(NormalBallType::Pink); ++colour) {
    auto type = NormalBallType(colour);
    check(GetNormalBallTypeData(type));
    check(GetSpecialBallTypeData(SpecialBallType::Disco, type));
    check(GetObstacleBallTypeData(ObstacleBallType::ColorConvert, type));
    check(GetMissionBallTypeData(MissionBallType::UnderCollect, 1, type));
    check(GetMissionBallTypeData(MissionBallType::ColoredCollectWater, 1, type));
    for (int variant = 1; variant <= int(ColorCollectEnum::Mango); ++variant)
      check(GetMissionBallTypeData(MissionBallType::ColoredCollect, variant, type));
  }
  // These kinds have no colour of their own, so an empty one is passed.
  for (auto type : {SpecialBallType::Rocket, SpecialBallType::Bomb, SpecialBallType::CrossRocket})
    check(GetSpecialBallTypeData(type, {}));
  for (auto type :
       {ObstacleBallType::Ice, ObstacleBallType::Rock, ObstacleBallType::Unbreakable, ObstacleBallType::TNT})
    check(GetObstacleBallTypeData(type, {}));

  // Pairs a kind with its highest variant, so the last enumerator serves as the count. Kinds with
  // 1 are checked once.
  const std::pair<MissionBallType, int> goals[] = {
      {MissionBallType::Collect, int(CollectEnum::Reaping_Flower_Yellow2)},
      {MissionBallType::LineCollect, int(LineCollectEnum::BabyGoose)},
      {MissionBallType::FragileCollect, int(FragileCollectEnum::Mushroom_12)},
      {MissionBallType::Harvest, int(HarvestCollectEnum::Flower_Yellow2)},
      {MissionBallType::OpenClose, int(OpenCloseEnum::Butterfly_PurpleYellow)},
      {MissionBallType::Chest, 1},
      {MissionBallType::PowerUpCollect, 1},
      {MissionBallType::InfectedBallSource, 1},
      {MissionBallType::LineInBush, 1},
      {MissionBallType::Boulder, 1}};
  for (auto [kind, variants] : goals)
    for (int variant = 1; variant <= variants; ++variant) check(GetMissionBallTypeData(kind, variant, {}));
}
