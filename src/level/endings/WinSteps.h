// What follows from a won level: coins, the next level, and those who want to know.
#pragma once
#include "engine/Storage.h"
#include "level/core/TickBase.h"

inline const Stored<int> lastOpenedLevelFailCount{"lastOpenedLevelFailCount"};  // losses of the level to be won next
inline const Stored<int> playerDataRequiresUpdate{"PlayerDataRequiresUpdate"};  // 1: there is something new to save

bool LeadsToNextLevel();   // at once: the first levels follow each other without a way over the map
bool AreCoinsGained();     // whether wins bring coins at all
void OweCoins(int coins);  // of a won level, if so: the map lets them fly in

class TickCalculateCoinForWin : public TickBase {
 public:
  static inline Event<void(int coins)> OnCalculateCoinForWin;
  Routine Tick() override;
};

// The player has come one level further, if this one had not been won before.
class TickUpdatePlayerPrefLevelStartFailCount : public TickBase {
 public:
  static inline Event<void(std::string levelCode, int remainingMoves)> OnLastOpenedLevelUpdated;  // "12.3": revision 3
  Routine Tick() override;

 private:
  static void AdvanceLastOpenedLevel(int level);
};

class TickEventLevelCompleteWin : public TickBase {
 public:
  static inline Event<> OnLevelWin;
  Routine Tick() override;
};

// Where a win leads to the next level at once.
class TickCheckConsecutiveLevelPlay : public TickBase {
 public:
  static Running GotoNextConsecutiveLevel();
  Routine Tick() override;
};
