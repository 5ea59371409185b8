// When the player has last claimed a gift for coming back: "2026-12-18T11:00:00Z", or "" if never.
#pragma once
#include "engine/Storage.h"

inline constexpr Stored<std::string> welcomeBackClaim{"WelcomeBackGiftLastClaim"};
