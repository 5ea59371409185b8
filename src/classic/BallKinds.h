// What the balls of the classic levels are called. Zero is no kind.
#pragma once
#include "foundation/rewards/GiftType.h"  // has the SpecialBallType

// What kind of ball it is, and the kinds within each.
enum class BallType { Blank, Normal, Special, Obstacle, Mission, Event };
// IsColour in BallTypeData.cpp takes all from Red to Pink as colours, so a new colour has to stand
// between these two.
enum class NormalBallType { Blank, Red, Blue, Green, Yellow, Purple, Pink };
// GetObstacleBallTypeData has a case for each of these; a new one without a case gets empty data.
enum class ObstacleBallType { Blank, Ice, Rock, Unbreakable, ColorConvert, TNT };
// A new kind needs a case in GetMissionBallTypeData, and one in VariantOf too if it comes in
// variants; without that its variant is 1.
enum class MissionBallType {
  Blank,
  Collect,
  ColoredCollect,
  PowerUpCollect,
  LineCollect,
  UnderCollect,
  FragileCollect,
  Chest,
  Harvest,
  InfectedBallSource,
  ColoredCollectWater,
  OpenClose,
  LineInBush,
  Boulder
};
// A pair is listed in one order only: there is Rocket_Bomb but no Bomb_Rocket, so two balls have
// to be put in this order before they are looked up. Two CrossRockets have no value of their own.
enum class SpcComboTypes {
  None,
  Rocket_Rocket,
  Rocket_Bomb,
  Bomb_Bomb,
  Disco_Rocket,
  Disco_Bomb,
  Disco_Disco,
  CrossRocket_Rocket,
  CrossRocket_Bomb,
  CrossRocket_Disco
};
// The goal balls that there are of each kind. Saved levels and goals hold these names as text, with their spelling.
enum class CollectEnum {
  // Has to stay 0, since a variant below 1 means that there is no ball.
  Blank,
  Carrot,
  Wheat,
  Lemon,
  Cabbage,
  Lavender,
  Grape,
  Strawberry,
  Blackberry,
  Sunflower,
  Radish,
  Cherry,
  Eggplant,
  RedPepper,
  Blueberry,
  Tomato,
  Pumpkin,
  Raspberry,
  Papaya,
  Mango,
  Apricot,
  Olive,
  Pear,
  Broccoli,
  HoneynutSquash,
  Cauliflower,
  RedCabbage,
  DragonFruit,
  GrapeFruit,
  CoffeeBean,
  Avacado,
  Banana,
  Orange,
  Mandarin,
  Corn,
  Coconut,
  Melon,
  Pineapple,
  Pomegrenate,
  WaterMelon,
  // The Reaping_ kinds, here and further down, become harvest baskets. A new one also needs a row
  // in BasketOf, or it is treated as an ordinary goal ball.
  Reaping_Flower,
  Reaping_Straw,
  Reaping_Corn,
  Chestnut,
  Hazelnut,
  GoldenBerry,
  Turnip,
  Mulberry,
  PurplePlum,
  Fig,
  Reaping_Flower_Purple,
  RedOnion,
  Garlic,
  Rye,
  Walnut,
  Pistachio,
  Almond,
  Sugarbeet,
  Kiwi,
  Peanut,
  Potato,
  Onion,
  Reaping_Flower_Pink,
  Reaping_Flower_Yellow,
  Reaping_Flower_Red,
  Reaping_Flower_Water,
  Reaping_Flower_White2,
  Reaping_Flower_Purple2,
  Reaping_Flower_Yellow2
};
// The name is joined with that of a colour: Apple and Green make AppleGreen.
enum class ColorCollectEnum { Blank, Apple, BellPepper, Raspberry, Blueberry, Mango };
enum class LineCollectEnum {
  Blank,
  BabySheep,
  BabyCow,
  BabyChick1,
  BabyChick2,
  BabyDuck,
  BabyGoat,
  BabySquirrel,
  BabyPeacock,
  BabyRabbit,
  BabySeagull,
  BabyDonkey,
  BabyBear,
  BabyOstrich,
  BabyGreenDuck,
  BabyTurkey,
  BabyGoose
};
// Same names and numbers as in LineCollectEnum as far as BabyOstrich, which is 13 in both.
enum class LineInBushEnum {
  Blank,
  BabySheep,
  BabyCow,
  BabyChick1,
  BabyChick2,
  BabyDuck,
  BabyGoat,
  BabySquirrel,
  BabyPeacock,
  BabyRabbit,
  BabySeagull,
  BabyDonkey,
  BabyBear,
  BabyOstrich
};
enum class LineInBushCoverEnum { Blank, Bush, Egg };
enum class CollectUnderEnum { Blank, Cloud };
enum class ColorWaterCollectEnum { Blank, Balloon };
enum class CollectInfectedEnum { Blank, Honey };
enum class ChestCollectEnum { Blank, Chest };
enum class BoulderEnum { Blank, Stone };
enum class FragileCollectEnum {
  Blank,
  Mushroom,
  SeaShell,
  Butterfly,
  Cactus,
  Clover,
  Ladybug,
  MapleLeaf,
  Cone,
  Mushroom_9,
  Mushroom_10,
  Mushroom_11,
  Mushroom_12
};
// Neither the order nor the spelling follows the Reaping_ kinds: Reaping_Flower_Purple is
// FlowerPurple, but Reaping_Flower_Purple2 is Flower_Purple2. So the two are matched by a table
// and not by their numbers.
enum class HarvestCollectEnum {
  Blank,
  Flower,
  Straw,
  Corn,
  FlowerPurple,
  FlowerYellow,
  FlowerRed,
  FlowerPink,
  Flower_Water,
  Flower_White2,
  Flower_Purple2,
  Flower_Yellow2
};
enum class OpenCloseEnum {
  Blank,
  Butterfly_Red,
  Butterfly_Orange,
  Butterfly_Blue,
  Butterfly_Purple,
  Butterfly_Yellow,
  Butterfly_Blue2,
  Butterfly_BlueYellow,
  Butterfly_RedYellow,
  Butterfly_PurpleYellow
};
