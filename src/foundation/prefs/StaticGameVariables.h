// From which level on features open, and how often the player is led back to the map. Remote configuration writes these
// values; here they are only read.
#pragma once

class StaticGameVariables {
 public:
  static int ConsecutiveLevelPlay();
  static int ReturnToMap();
  static int PiggyOpeningLevel();
  static int EndlessOpeningLevel();
  static int DailyEventOpeningLevel();
  static int DailyRewardOpeningLevel();
  static int CrownOpeningLevel();
  static int TeamOpeningLevel();
  static int BattlePassOpeningLevel();
};
