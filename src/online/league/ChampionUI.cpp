#include "online/league/ChampionUI.h"

DESCRIBE(ChampionUI, Rank, SetRank)

void ChampionUI::SetRank(int rank) { _rank = rank; }
