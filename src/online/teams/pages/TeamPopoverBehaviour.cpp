/*
 * Puts the bubble above or below the pressed button and destroys it at a touch elsewhere, at the
 * back key or when it is disabled.
 */
#include "online/teams/pages/TeamPopoverBehaviour.h"

#include "engine/Input.h"

DESCRIBE(TeamPopoverBehaviour, FromUpPanel, FromDownPanel, distance, aside)

void TeamPopoverBehaviour::PlaceOver(Ref<Object> rowButton) {
  createdIn = Time::Frame();
  auto frame = Get<Frame>();
  auto panel = object->Parent()->Get<Frame>();
  Vector2 at = object->Parent()->ToLocal(rowButton->Position());
  float away = distance + frame->Size.y / 2;
  // With the button at y 300, a distance of 70 and a bubble 100 high, `away` is 120 and the upper
  // edge 470; a panel that ends at 450 puts it below.
  bool isBelow = at.y + away + frame->Size.y / 2 > panel->Area().max.y;
  FromUpPanel->SetActive(isBelow);
  FromDownPanel->SetActive(!isBelow);
  frame->Offset = at - panel->Area().Center() + Vector2{-aside, isBelow ? -away : away};
}

void TeamPopoverBehaviour::OnUpdate() {
  bool isTouched = Pointer::WasPressed() || Pointer::WasReleased();
  // The touch that opened the bubble must not close it in the same frame.
  if (!isTouched || Time::Frame() == createdIn) return;
  auto touched = Pointer::At(Pointer::Position());
  if (!touched || !touched->IsBelow(object)) object->Destroy();
}

void TeamPopoverBehaviour::OnLateUpdate() {
  if (Pointer::WasBackPressed()) object->Destroy();  // once the page knows that the key was for it
}
