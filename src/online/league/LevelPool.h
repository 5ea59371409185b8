// The levels that the champions league borrows.
#pragma once
#include <vector>

std::vector<int> ChampionLevelPool();  // those of the downloaded configuration, else the build's own
