// The short games against the clock that stand before some levels: which there are, what they pay, and how far the
// player is with them. The server can name others.
#pragma once
#include "foundation/rewards/GiftAmount.h"

struct MiniGameData {
  int MiniGameLevelNumber = 0;              // of the map: the game comes before this level
  std::string MiniGameConceptName;          // whom it is about: see MiniGameConcepts.h
  std::string MiniGameScriptableLevelName;  // its file: "MiniGameScriptableLevel3"
  int MiniGameCountdownTime = 0;            // seconds
  std::string FileAddress() const;          // for the ContentDelivery
};

struct MiniGameDataList {
  bool IsUsingNewSystem = false;
  std::vector<MiniGameData> miniGame;
  std::vector<GiftAmount> rewards;  // the first is for each game that is won
};

class MiniGameDataHandler {
 public:
  static void SetMiniGameData(MiniGameDataList list);  // the first one stays for as long as the game runs
  static const MiniGameData* Of(int level);            // none: no game comes before this level
  static const MiniGameData* Current();                // the one being played, as the start window has stored it
  static GiftAmount CurrentMiniGameReward();           // where there is a game, there is a reward

  static int NextLevel();          // with a game that is still to come; 0: there is none
  static bool IsDue(int level);    // now, before this level can be played
  static void SetData(int level);  // its game was won, given up or skipped
};
