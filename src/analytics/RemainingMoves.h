// With how many moves left each level was won last, and how many it had: of the map's levels, and of those of the
// champions league by the player's progress there.
#pragma once
#include "engine/Storage.h"

class MoveRecords {
 public:
  constexpr MoveRecords(const char* remainingKey, const char* totalKey) : remaining(remainingKey), total(totalKey) {}
  void SaveRemainingAndTotalMovesForALevel(int level, int remainingMoves, int totalMoves) const;

  int GetRemainingMovesForALevel(int level) const;                    // 0 if it isn't stored
  int GetTotalMovesForRangeOfLevels(int first, int last) const;       // the sum of those that are
  bool IsRemainingAndTotalMovesAreStored(int first, int last) const;  // for each level from the first to the last

 private:
  Stored<std::string> remaining, total;
};

inline const MoveRecords RemainingMoves{"StoredRemainingMoves", "StoredTotalMoves"};
inline const MoveRecords RemainingMovesForChampions{"StoredRemainingMovesForChampion", "StoredTotalMovesForChampion"};
