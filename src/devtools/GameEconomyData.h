// Derives what things are worth in coins, for the first three bands of levels, from what a level is worth. The game's
// own tables lie in content/foundation/economy/; this helps whoever designs them:
//
//   build/release/tumbix --economy
#pragma once
#include "engine/Service.h"

struct ConceptParams {
  int Level_Play = 0;  // all others follow from it
  int Welcome_Gift = 0, Booster_Pickaxe = 0, Booster_Paintbucket = 0, Booster_Rake = 0;
  int MenuBooster_Rocket = 0, MenuBooster_Bomb = 0, MenuBooster_Disco = 0;
  int Playon1 = 0, Playon2 = 0, Playon3 = 0;
  int Level_Win_Base = 0, star_Win_1 = 0, star_Win_2 = 0, star_Win_3 = 0;
  int Harvest_Base = 0, Harvest_Each_Product = 0;
};
struct EconomyData {
  std::vector<ConceptParams> Concepts;
};

class GameEconomyData : public Entity {
 public:
  static inline Service<GameEconomyData> Instance;
  EconomyData Data;
  void FillConcept();
  static int GetRoundedNumber(float number);  // its first two digits; unlike the game's, which rounds
  std::string Table() const;                  // as text
};
