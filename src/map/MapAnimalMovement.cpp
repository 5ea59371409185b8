/*
 * Walks an animal along the children of movePositions for as long as the camera sees it. OnUpdate
 * refreshes isSeen and starts Walk when none is running; Walk reads isSeen in both its loops and
 * ends by itself once it is false. A way that is cut short counts as walked, so the next Walk
 * begins at its target.
 */
#include "map/MapAnimalMovement.h"

#include "map/MapCamera.h"

DESCRIBE(MapAnimalMovement, movePositions, currentPosition, flippableAnimal, flipCharacter, walkTime)

void MapAnimalMovement::OnAwake() { dice = Dice(std::uint32_t(Id())); }

bool MapAnimalMovement::IsInView() const {
  static constexpr float size = 1;
  auto seen = MapCamera::Instance->Get<Camera>()->Seen();
  float height = object->Position().y;
  return height > seen.min.y - size && height < seen.max.y + size;
}

void MapAnimalMovement::OnUpdate() {
  isSeen = IsInView();
  if (isSeen && !walk.IsRunning()) walk = Run(Walk());
}

Routine MapAnimalMovement::Walk() {
  auto animator = Get<Animator>();
  while (isSeen) {
    object->SetPosition(movePositions->Child(currentPosition)->Position());
    co_await Seconds(dice.Range(2.0f, 5.0f));
    int next = NextPosition();
    // Back to the rest above, which also keeps this loop from spinning without a pause.
    if (next < 0) continue;
    Vector2 target = movePositions->Child(next)->Position();
    FaceTo(target);
    animator->Trigger("WalkTrigger");
    for (Vector2 way = target - object->Position(); isSeen && way.Length() > 0.02f; way = target - object->Position()) {
      // A step is Delta / walkTime metres: 0.03 s at 1.5 s a metre gives 0.02. The cap of 1 keeps
      // a slow frame from overshooting.
      object->SetPosition(object->Position() + way * std::min(1.0f, Time::Delta() / walkTime / way.Length()));
      co_await NextFrame();
    }
    animator->Trigger("IdleTrigger");
    currentPosition = next;
  }
}

int MapAnimalMovement::NextPosition() {
  int last = movePositions->ChildCount() - 1;
  if (last < 1) return -1;
  if (currentPosition >= last && !flippableAnimal) return -1;
  if (currentPosition >= last) flipCharacter = true;
  if (currentPosition <= 0) flipCharacter = false;
  // Three places give 0, 1, 2, 1, 0; flipCharacter keeps the direction between the ends.
  return currentPosition + (flipCharacter ? -1 : 1);
}

// As drawn, animals look to the left.
void MapAnimalMovement::FaceTo(Vector2 target) {
  float size = std::abs(object->LocalScale().x);
  object->SetLocalScale({target.x < object->Position().x ? size : -size, size});
}
