/*
 * Works out a table of coin values for three bands of levels from a single worth. The list of
 * factors drives both FillConcept, which computes the values, and Table, which prints them in the
 * same order. A new value needs a member, its name in the description and a row here.
 */
#include "devtools/GameEconomyData.h"

#include <cmath>

DESCRIBE(ConceptParams, Level_Play, Welcome_Gift, Booster_Pickaxe, Booster_Paintbucket, Booster_Rake,
         MenuBooster_Rocket, MenuBooster_Bomb, MenuBooster_Disco, Playon1, Playon2, Playon3, Level_Win_Base, star_Win_1,
         star_Win_2, star_Win_3, Harvest_Base, Harvest_Each_Product)
DESCRIBE(EconomyData, Concepts)
DESCRIBE(GameEconomyData, Data, FillConcept, GetRoundedNumber, Table)

using P = ConceptParams;
// Level_Play has to stay the first row, since the rows after it are multiplied by the worth that
// it sets.
static constexpr struct Factors {
  const char* name;
  int P::*value;
  float first;          // times what a level is worth in the first band
  float second, third;  // times the first band's own value
} all[]{
    {"Level_Play", &P::Level_Play, 80, 1.1f, 1.21f},  // the worth itself
    {"Welcome_Gift", &P::Welcome_Gift, 13.125f, 0, 0},
    {"Booster_Pickaxe", &P::Booster_Pickaxe, 39.375f, 1.2f, 1.44f},
    {"Booster_Paintbucket", &P::Booster_Paintbucket, 39.375f, 1.2f, 1.44f},
    {"Booster_Rake", &P::Booster_Rake, 39.375f, 1.2f, 1.44f},
    {"MenuBooster_Rocket", &P::MenuBooster_Rocket, 39.375f, 1.2f, 1.44f},
    {"MenuBooster_Bomb", &P::MenuBooster_Bomb, 39.375f, 1.2f, 1.44f},
    {"MenuBooster_Disco", &P::MenuBooster_Disco, 39.375f, 1.2f, 1.44f},
    {"Playon1", &P::Playon1, 13.75125f, 1.2f, 1.44f},
    {"Playon2", &P::Playon2, 16.875f, 1.2f, 1.44f},
    {"Playon3", &P::Playon3, 20.625f, 1.2f, 1.44f},
    {"Level_Win_Base", &P::Level_Win_Base, 0.625125f, 1.1f, 1.21f},
    {"star_Win_1", &P::star_Win_1, 0.5000625f, 1.2f, 1.21f},
    {"star_Win_2", &P::star_Win_2, 0.5625f, 1.2f, 1.21f},
    {"star_Win_3", &P::star_Win_3, 0.625125f, 1.2f, 1.21f},
    {"Harvest_Base", &P::Harvest_Base, 5.125f, 1.1f, 1.21f},
    {"Harvest_Each_Product", &P::Harvest_Each_Product, 0.125f, 1.2f, 1.21f},
};

int GameEconomyData::GetRoundedNumber(float number) {
  // Cuts off rather than rounds: 3150 has four digits, so the step is 100 and 3100 remains.
  // Numbers of one or two digits stay whole, and so do those of more than six, for which the step
  // stays 1.
  int whole = int(std::nearbyint(number));
  auto length = std::to_string(whole).size();
  int step = 1;
  if (length <= 6)
    for (auto digit = length; digit > 2; --digit) step *= 10;
  return whole / step * step;
}

void GameEconomyData::FillConcept() {
  Data.Concepts.assign(3, {});
  auto &first = Data.Concepts[0], &second = Data.Concepts[1], &third = Data.Concepts[2];
  // Starting from 1, the first row yields its own factor, 80, and all others then use that 80.
  // Booster_Pickaxe becomes 39.375 * 80 = 3150, cut to 3100. The other bands start from this cut
  // value: 1.2 * 3100 = 3720 gives 3700, and 1.44 * 3100 = 4464 gives 4400.
  first.Level_Play = 1;
  for (auto& factors : all) {
    int worth = GetRoundedNumber(factors.first * float(first.Level_Play));
    first.*factors.value = worth;
    second.*factors.value = GetRoundedNumber(factors.second * float(worth));
    third.*factors.value = GetRoundedNumber(factors.third * float(worth));
  }
}

std::string GameEconomyData::Table() const {
  std::string text;
  for (auto& factors : all) {
    std::string line = factors.name;
    for (auto& band : Data.Concepts) {
      auto number = std::to_string(band.*factors.value);
      constexpr std::size_t names = 22, column = 8;
      // Pads the name for the first band only, as the line is longer than that afterwards.
      line.resize(std::max(line.size(), names), ' ');
      // The min keeps the unsigned difference from wrapping when a number is wider than its
      // column. Such a number is written in full and shifts the rest of its line.
      line += std::string(column - std::min(column, number.size()), ' ') + number;
    }
    text += line + '\n';
  }
  return text;
}
