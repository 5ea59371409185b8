/*
 * Prepares a button when it awakes: finds or adds its Button component, ties press and release to
 * the movements, and registers the click under buttonEnum with ButtonListenerManager.
 * ResetListener repeats the last step after the value has changed.
 */
#include "app/buttons/ButtonListeners.h"

#include "app/buttons/ButtonListenerManager.h"
#include "engine/Animator.h"
#include "foundation/common/TweenSequence.h"

DESCRIBE(ButtonListeners, buttonEnum, DeactivateButtonWhileIconMovementException, ButtonScale, Button, AddListener,
         ResetListener, OpenCloseChildObjects, PlayButtonClickSound)

static bool IsAnimated(const Object& object) { return object.Get<Animator>() && object.Get<Frame>(); }

void ButtonListeners::OnAwake() {
  tweenSequence = Get<TweenSequence>();
  Button = Get<::Button>();
  if (!Button) Button = object->Add<::Button>();
  Button->Pressed.Add(this, &ButtonListeners::OnPress);
  Button->Released.Add(this, &ButtonListeners::OnRelease);
  AddListener();
  // Stays zero without an Animator and a Frame, and OnEnabled takes a zero x as the sign that
  // there is no rest scale to return to.
  if (IsAnimated(*object)) ButtonScale = object->LocalScale();
}

void ButtonListeners::AddListener() { ButtonListenerManager::AddListener(buttonEnum, object); }

void ButtonListeners::ResetListener() {
  if (!Button) return;  // not shown yet: it will take its value then
  // Without this the click would still do what the old value said as well. The press and release
  // handlers belong to other events and stay.
  Button->Clicked.Remove(&*Button);
  AddListener();
}

// A button that was hidden while it was pressed comes back as it is at rest.
void ButtonListeners::OnEnabled() {
  if (ButtonScale.x == 0 || object->LocalScale() == ButtonScale || !IsAnimated(*object)) return;
  auto animator = Get<Animator>();
  animator->Trigger("Pressed");
  animator->Trigger("Empty");
}

void ButtonListeners::OnPress() {
  // An unusable button does not move when it is pressed.
  if (tweenSequence && Button->IsUsable) tweenSequence->StartSequence(0);
}
void ButtonListeners::OnRelease() {
  if (tweenSequence && Button->IsUsable) tweenSequence->StartSequence(1);
}

void ButtonListeners::OpenCloseChildObjects(bool isOn) {
  object->Child(0)->SetActive(isOn);
  object->Child(1)->SetActive(!isOn);
}
void ButtonListeners::PlayButtonClickSound() { ButtonListenerManager::PlayButtonSound(); }
