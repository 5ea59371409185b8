// What journeys are given that only the game knows: the engine raises it before the first scene.
#pragma once
#include <filesystem>

#include "engine/Event.h"

class Given {
 public:
  static inline Event<void(int level)> Level;  // the player has won it, and nothing waits on the map
  // He goes on on another one. These are their folders, while no game runs: what lies there of services that aren't
  // the device's own has to come along.
  static inline Event<void(const std::filesystem::path& before, const std::filesystem::path& now)> Device;
  // Something has come from a server, and the game is about to read it: whoever tests that can damage it.
  static inline Event<void(const std::string& from, std::string& text)> Answer;
};
