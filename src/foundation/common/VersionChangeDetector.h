// Whether the game has been updated since the player last started it.
#pragma once

class VersionChangeDetector {
 public:
  static std::string CurrentVersion();  // "1.0.0"

  // Found out at the first question, and true until the game ends.
  static bool IsVersionInitialized();  // this is the first start ever
  static bool IsVersionChanged();
};
