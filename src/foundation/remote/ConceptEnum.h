// Bands of levels. Each has its own rewards and prices in the economy: the first row of every list is the chicken's.
// Where data say "concept", members are called concept_, for C++ keeps the word for itself.
#pragma once

enum class ConceptEnum {
  Blank,
  Chicken_1_50,
  Sheep_51_100,
  Goat_101_200,
  Cow_201_400,
  Horse_401_600,
  Duck_601_800,
  Squirrel_800_1000,
  Peacock_1000_1200,
  Rabbit_1200_1400,
  Seagull_1400_1600,
  Bear_1600_1800,
  Ostrich_1800_2000,
  Goose_2000_2200,
  Turkey_2200_2400,
};
