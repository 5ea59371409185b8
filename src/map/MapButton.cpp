/*
 * Gives what can be tapped on the map its size at rest, its answer to a finger and the test for a
 * hit. All motions share one tween, so each stops the last, and all sizes are measured from scale.
 */
#include "map/MapButton.h"

#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "level/endings/AfterLevel.h"
#include "map/LevelUnlockManager.h"
#include "map/MapEndClouds.h"
#include "map/PlayerIconMove.h"

void MapButton::ComeToRest(float size, bool isInvitingToTap) {
  motion.Stop();
  scale = size;
  isInviting = isInvitingToTap;
  object->SetLocalScale({scale, scale});
  Breathe();
}

void MapButton::Breathe() {
  if (isInviting)
    motion = Tween::Scale(object, {scale * 1.05f, scale * 1.05f}, 0.8f).Ease(Ease::InOutSine).Loop(-1, true);
}

bool MapButton::Has(Vector2 place) const {
  // The companion may be unset; then only the button itself counts.
  auto isNear = [&](const Ref<Object>& part) { return part && Distance(part->Position(), place) <= Reach; };
  return object->IsActiveInTree() && (isNear(object) || isNear(companion));
}

void MapButton::SetPressed(bool isPressed) {
  motion.Stop();
  if (isPressed) motion = Tween::Scale(object, {scale * 0.94f, scale * 0.94f}, 0.06f).Ease(Ease::OutQuad);
  else motion = Tween::Scale(object, {scale, scale}, 0.18f).Ease(Ease::OutBack).Then([this] { Breathe(); });
}

bool MapButton::CanBeTapped() {
  auto windows = WindowManager::Instance;
  auto icon = PlayerIconMove::Instance;
  return SceneManagement::IsCurrentSceneMap() && !(icon && icon->IsMoving()) && !SceneManagement::IsSceneChanging() &&
         !(windows && windows->activeWindow) && !AfterLevel::Instance->harvestHaltLevelButtons;
}

bool MapButton::IsAtEndOfRoad(int level) {
  // With 50 as the latest level, 50 to 59 are at the end; from 60 on only an open land makes them
  // so.
  int above = level - LevelUnlockManager::GetLatestAvailableLevel();
  return above >= 0 && (above <= 9 || MapEndClouds::IsLandOpen());
}
