// The highest levels that are on the device and that the server has, as they were found out last.
#pragma once
#include "engine/Storage.h"
#include "level/files/AssetAvailability.h"

struct MaxAvailableLevels {
  int Local = 0, Remote = 0;
  friend bool operator==(const MaxAvailableLevels&, const MaxAvailableLevels&) = default;
};

class MaxAvailableLevelPlayerPrefs {
 public:
  static int Local() { return local; }  // 0 if it was never found out
  static int Remote() { return remote; }
  static int Any() { return std::max(Local(), Remote()); }
  static void SetLocal(int level) { local = std::max(1, level); }
  static void SetRemote(int level) { remote = std::max(1, level); }
  static void ResetLocal() { SetLocal(1); }
  static void ResetRemote() { SetRemote(1); }

  // These ask for the availability of many levels.
  static MaxAvailableLevels UpdateMaxLevels();                                 // the new ones
  static int GetMinUnavailableLevel();                                         // the one after the last that can be had
  static int GetMaxAvailableLevel(AssetAvailability availability, int start);  // not above the start

 private:
  static constexpr Stored<int> local{"MaxAvailableLevelLocal"}, remote{"MaxAvailableLevelRemote"};
};
