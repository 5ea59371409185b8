// Coins as the player reads them: 1,250 in English, 1.250 in German.
#pragma once
#include <string>

std::string CurrencyText(int coins);
