// The stars that the player has earned on each level.
#pragma once
#include "engine/Service.h"

class LevelStarController : public Entity {
 public:
  static inline Service<LevelStarController> Instance;
  static inline Event<> StarsImproved;  // the player's record should be saved online

  LevelStarController();
  OrderedMap<int, int> LevelStars;  // by level, 0 to 3; a change made here is stored by SaveLevelStars

  // Called once at the start. Early versions kept an entry for each level: levels without stars take them from there.
  void SetLevelStars();

  int TryGetLevelStarValue(int level) const;  // 0 if it has never been won
  int CountAll() const;
  bool CanUpdateLevelStar(int level, int stars) const;
  void UpdateLevelStar(int level, int stars);  // also to fewer

  void SaveLevelStars();
  void SaveLevelStars(const OrderedMap<int, int>& levelStars);  // in place of all
};
