// The ways out of a level, for the buttons of its popups and for what comes between them and the map.
#pragma once

class LevelExit {
 public:
  static void GameWinReturnToMapActions();   // or, in the first session, on to the next level
  static void GameLoseReturnToMapActions();  // after whatever the loss costs
  static void ToMap(bool isFromWin);         // the page that the player came from
};
