// Coins as the player reads them: 1,250.
#pragma once
#include <string>

std::string CurrencyText(int coins);
