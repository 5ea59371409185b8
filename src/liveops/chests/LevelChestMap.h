// A chest on the map, in place of a level's button. It opens when the level before it is won, and the button comes out
// once the player has what was in it.
#pragma once
#include "map/MapButton.h"

class LevelChestMap : public MapButton {
 public:
  int levelNumber = 0;

  static Ref<LevelChestMap> GetChestForLevel(int level);  // that covers its button
  static Ref<LevelChestMap> NextChest();                  // that opens now, if there is one
  static void ShowAll();
  bool IsThere() const;
  void Tap() override;

 private:
  void Show();
  void OnAwake() override { AllLevelChests[levelNumber] = this; }
  static inline std::map<int, Ref<LevelChestMap>> AllLevelChests;
};
