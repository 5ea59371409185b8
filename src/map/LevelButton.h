// The button of one level on the map. Its face tells whether the level has been won, comes next or is locked.
#pragma once
#include "map/MapButton.h"

struct LevelButtonFace {
  std::vector<Sprite> buttonStyles;  // they take turns from one crop field to the next
  Sprite HardSprite;
  float Scale = 1;
  Color TextColor, Outline;
};
struct LevelButtonStyle {  // of all buttons
  LevelButtonFace done, next, locked;
  Sprite star, emptyStar;
  std::vector<float> textSizes;  // of numbers with one digit, with two, with three
};

class LevelButton : public MapButton {
 public:
  int LevelNumber = 0;
  bool isHard = false;
  bool isPlayable = true;

  void SetActive(bool isNext, bool isPassed);
  void SetButtonStyle(bool isPassed, int starCount);
  void SetButtonColor(bool isPassed);          // without a change of what can be played
  Running OpenLevelButton();                   // from locked to next, as a small show
  static constexpr float closingTime = 0.15f;  // then its new face comes out

  void Tap() override;

  Ref<Picture> face;
  Ref<Label> numberText;
  Ref<Object> stars;

 private:
  void Wear(const LevelButtonFace& look);
  const Sprite& FieldStyle(const LevelButtonFace& look) const;
  Routine Unlock();
  bool isNext = false;
};
