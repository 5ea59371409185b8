// Bytes that nobody can guess, for keys, tokens and ids. `Random` is for play: journeys repeat its chances.
#pragma once
#include <string>

std::string RandomBytes(int count);
