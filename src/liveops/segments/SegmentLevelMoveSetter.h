// Moves that levels give on top, or less, for players of a segment. They are asked for ahead of time: a level begins
// with what is known by then.
#pragma once
#include "analytics/LevelAnalytics.h"
#include "engine/OrderedMap.h"
#include "engine/Service.h"

class SegmentLevelMoveSetter : public Entity {
 public:
  static inline const Service<SegmentLevelMoveSetter> Instance{
      [] { return std::make_unique<SegmentLevelMoveSetter>(); }};

  Task<> FillMoveModifierDictionaryByLevelNo(int level, int count);
  LevelMoveModifierData GetLevelModifierData(int level);
  void ClearModifierDictionary();  // the player's segment has changed

 private:
  Task<> SendDataRequestAsync(int level);
  OrderedMap<int, LevelMoveModifierData> LevelMoveModifierDict;  // by level
  int changes = 0;                                               // of the segment
};
