/*
 * Turns the kind of a ball, with its colour or variant, into a pair of names: a main type and a
 * sub type within it. Each family of balls has its own function, and the GetBallTypeData overloads
 * at the end pick the fitting fields out of a spawn row and pass them on. Most names are the
 * spelling of the enum values, so renaming a value changes the result. Empty data means that there
 * is no such ball, and callers have to expect it.
 */
#include "classic/BallTypeData.h"

#include "engine/Enum.h"

// Relies on the order of the enum; Blank lies before Red and is no colour.
static bool IsColour(NormalBallType color) { return color >= NormalBallType::Red && color <= NormalBallType::Pink; }

BallTypeData GetNormalBallTypeData(NormalBallType type) {
  return IsColour(type) ? BallTypeData{"Normal", NameOf(type)} : BallTypeData();
}

// The colour matters for Disco alone: a Disco with Red gives Disco and Red, while a Rocket gives
// Rocket and Normal whatever the colour.
BallTypeData GetSpecialBallTypeData(SpecialBallType type, NormalBallType color) {
  switch (type) {
    case SpecialBallType::Rocket:
    case SpecialBallType::Bomb:
    case SpecialBallType::CrossRocket:
      return {NameOf(type), "Normal"};
    case SpecialBallType::Disco:
      return {"Disco", NameOf(color)};
    default:
      return {};
  }
}

// Only ColorConvert uses the colour. Ice, Rock and Unbreakable have a single look, so their name
// serves as both parts.
BallTypeData GetObstacleBallTypeData(ObstacleBallType type, NormalBallType color) {
  switch (type) {
    case ObstacleBallType::Ice:
    case ObstacleBallType::Rock:
    case ObstacleBallType::Unbreakable:
      return {NameOf(type), NameOf(type)};
    case ObstacleBallType::ColorConvert:
      return {"ColorConvert", NameOf(color)};
    case ObstacleBallType::TNT:
      return {"TNT", "Normal"};
    case ObstacleBallType::Blank:
      break;
  }
  return {};
}

// Clouds and soil are patches of grass today. There are none in some colours.
static std::string GrassOf(NormalBallType color) {
  // Blue gives GrassBlue. Yellow borrows the orange patch, and Red or no colour falls to the
  // neutral one, so there is always a name.
  switch (color) {
    case NormalBallType::Blue:
    case NormalBallType::Green:
    case NormalBallType::Purple:
    case NormalBallType::Pink:
      return "Grass" + NameOf(color);
    case NormalBallType::Yellow:
      return "GrassOrange";
    default:
      return "GrassNeutral";
  }
}

// What is reaped comes out of baskets.
static HarvestCollectEnum BasketOf(CollectEnum reaped) {
  using enum CollectEnum;
  static constexpr std::pair<CollectEnum, HarvestCollectEnum> baskets[]{
      {Reaping_Flower, HarvestCollectEnum::Flower},
      {Reaping_Straw, HarvestCollectEnum::Straw},
      {Reaping_Corn, HarvestCollectEnum::Corn},
      {Reaping_Flower_Purple, HarvestCollectEnum::FlowerPurple},
      {Reaping_Flower_Yellow, HarvestCollectEnum::FlowerYellow},
      {Reaping_Flower_Red, HarvestCollectEnum::FlowerRed},
      {Reaping_Flower_Pink, HarvestCollectEnum::FlowerPink},
      {Reaping_Flower_Water, HarvestCollectEnum::Flower_Water},
      {Reaping_Flower_White2, HarvestCollectEnum::Flower_White2},
      {Reaping_Flower_Purple2, HarvestCollectEnum::Flower_Purple2},
      {Reaping_Flower_Yellow2, HarvestCollectEnum::Flower_Yellow2}};
  // Blank for all that isn't reaped, by which the caller knows that it is an ordinary goal ball.
  auto basket = std::ranges::find(baskets, reaped, &std::pair<CollectEnum, HarvestCollectEnum>::first);
  return basket == std::end(baskets) ? HarvestCollectEnum::Blank : basket->second;
}

// Without a variant there is no such goal ball.
template <class Variant> static BallTypeData Of(const char* mainType, int variant) {
  // Variant 2 of LineCollectEnum gives BabyCow, 0 gives empty data. There is no upper bound here:
  // the number has to belong to the enum.
  return variant > 0 ? BallTypeData{mainType, NameOf(Variant(variant))} : BallTypeData();
}

// What the variant counts depends on the type: for Collect it is a CollectEnum, for Harvest a
// HarvestCollectEnum, and so on. Types with a single look ignore it.
BallTypeData GetMissionBallTypeData(MissionBallType type, int variant, NormalBallType color) {
  switch (type) {
    case MissionBallType::Collect:
      // Asked before the ordinary goal balls, as reaped kinds are in the same enum. Variant 42,
      // Reaping_Corn, gives HarvestBasket and Corn, the same as type Harvest with variant 3.
      if (auto basket = BasketOf(CollectEnum(variant)); basket != HarvestCollectEnum::Blank)
        return {"HarvestBasket", NameOf(basket)};
      return Of<CollectEnum>("MissionCollect", variant);
    case MissionBallType::ColoredCollect:
      // Needs both a colour and a variant; if either is missing there is no ball.
      if (!IsColour(color) || variant < 1) return {};
      return {"MissionColoredCollect", NameOf(ColorCollectEnum(variant)) + NameOf(color)};
    case MissionBallType::LineCollect:
      return Of<LineCollectEnum>("MissionLineCollect", variant);
    case MissionBallType::FragileCollect:
      return Of<FragileCollectEnum>("MissionFragileCollect", variant);
    case MissionBallType::Chest:
      return {"Chest", "Normal"};
    case MissionBallType::Harvest:
      return Of<HarvestCollectEnum>("HarvestBasket", variant);
    case MissionBallType::InfectedBallSource:
      return {"InfectedBallSource", "Honey"};
    case MissionBallType::ColoredCollectWater:
      // Only the colour counts: Red gives BalloonRed.
      return IsColour(color) ? BallTypeData{"ColoredWaterBalloon", "Balloon" + NameOf(color)} : BallTypeData();
    case MissionBallType::OpenClose:
      return Of<OpenCloseEnum>("MissionOpenCloseCollect", variant);
    case MissionBallType::LineInBush:
      return {"LineInBush", "GreenLeaves"};
    case MissionBallType::Boulder:
      return {"MissionBoulderCollect", "Stone"};
    case MissionBallType::PowerUpCollect:
      return {"MissionPowerUpCollect", "Hay"};
    case MissionBallType::UnderCollect:
      // Unlike the coloured kinds above, this one does without a colour, since GrassOf has a
      // neutral patch.
      return {"MissionUnderCollect", GrassOf(color)};
    case MissionBallType::Blank:
      break;
  }
  return {};
}

// --- rows
BallTypeData GetBallTypeData(const NormalBallSpawnListInfo& row) { return GetNormalBallTypeData(row.normalBallType); }
BallTypeData GetBallTypeData(const SpecialBallSpawnListInfo& row) {
  return GetSpecialBallTypeData(row.specialBallType, row.DiscoBallType);
}
BallTypeData GetBallTypeData(const ObstacleSpawnListInfo& row) {
  return GetObstacleBallTypeData(row.obstacleType, row.ColorConvertColor);
}

// Reads the one field that belongs to the row's type; what the other variant fields hold has no
// effect. A field left at Blank gives 0, which ends in empty data.
static int VariantOf(const MissionBallSpawnListInfo& row) {
  switch (row.missionBallType) {
    case MissionBallType::Collect:
      return int(row.collectEnum);
    case MissionBallType::ColoredCollect:
      return int(row.colorCollectEnum);
    case MissionBallType::LineCollect:
      return int(row.lineCollectEnum);
    case MissionBallType::FragileCollect:
      return int(row.fragileCollectEnum);
    case MissionBallType::Harvest:
      return int(row.harvestCollectEnum);
    case MissionBallType::OpenClose:
      return int(row.openCloseEnum);
    default:
      return 1;  // there is only one
  }
}
BallTypeData GetBallTypeData(const MissionBallSpawnListInfo& row) {
  // The colour is passed for each type, but only ColoredCollect, ColoredCollectWater and
  // UnderCollect look at it.
  return GetMissionBallTypeData(row.missionBallType, VariantOf(row), row.colorEnum);
}
