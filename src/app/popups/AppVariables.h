// What the game knows of itself outside of play.
#pragma once
#include <string>

class AppVariables {
 public:
  static std::string MarketUri();  // the game's page in the device's store; "" where there is none
};
