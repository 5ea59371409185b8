// On every button of the game: says by its value what the button does. It also gives it its sound and, where the object
// has them, its movements: a TweenSequence whose 0 plays when the button is pressed and 1 when it is let go, or an
// Animator with the triggers "Pressed", "Release" and "Empty".
#pragma once
#include "app/buttons/Buttons.h"
#include "engine/Interface.h"

class TweenSequence;

class ButtonListeners : public Component {
 public:
  Buttons buttonEnum = Buttons::Blank;
  bool DeactivateButtonWhileIconMovementException = false;  // kept for designers; nothing depends on it
  Vector2 ButtonScale;                                      // at rest; 0 without an animator
  Ref<::Button> Button;
  Ref<TweenSequence> tweenSequence;

  void AddListener();    // once more
  void ResetListener();  // after another buttonEnum was set: it does only that from now on

  // Shows the icon of a switch: the object's first child when on, the second when off.
  void OpenCloseChildObjects(bool isOn);
  void PlayButtonClickSound();

 protected:
  void OnAwake() override;
  void OnEnabled() override;
  virtual void OnPress();
  virtual void OnRelease();
};
