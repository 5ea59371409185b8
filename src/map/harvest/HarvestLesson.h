// Shows the player the first harvest: a hand points at something, and nothing else can be pressed until that is.
#pragma once
#include "engine/View.h"

class HarvestLesson : public SceneSingleton<HarvestLesson> {
 public:
  static Ref<HarvestLesson> Begin();                  // over the home screen
  Routine PointAt(Ref<Object> target, TextKey text);  // until it is pressed
  void Hide();                                        // between two of them: all waits

  Ref<Object> Place;    // of the hand, and of the button that takes the tap
  Ref<Button> Pointed;  // stands for what the hand points at
  Ref<Label> Text;

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateUpdate() override;
  bool isPressed = false;
  Running wayBack;  // to the map
};
