/*
 * Compares the figure's place each frame with the part of the view that the bars leave free, and
 * acts only when the answer changes. When the figure goes out of sight, Enter hides it and slides
 * the badge in; when it comes back, GoToPlayerIcon flies from the badge to it and shows it again.
 * isPlayerIconVisible holds the last answer, and isEntered tells whether a badge is out that has
 * to fly back. A tap only moves the map or changes its page; the badge leaves through the same
 * watching.
 */
#include "map/GoToLevelPlacement.h"

#include "app/scenes/SceneManagement.h"
#include "engine/Tween.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "map/MapBarsMovement.h"
#include "map/MapCamera.h"
#include "map/MapEndClouds.h"
#include "map/PlayerIconMove.h"

DESCRIBE(GoToLevelPlacement, isWorking, GoToLevelObj, GoToLevelUpArrow, GoToLevelDownArrow, UIToPlayerMoveIcon,
         DownPosition, MoveToLevelSpeed, goToTargetOffsetY, isPlayerIconVisible, isEntered, TriggerCameraMovement,
         EnableGoToIcon, DisableGoToIcon)

static constexpr float topBar = 1.72f, tabBar = 1.92f;             // what they cover of the view
static constexpr float hangingBar = 3.05f, hangingBarHalf = 3.8f;  // one that hangs below: from the top, and its width

// --- when it works
void GoToLevelPlacement::OnEnabled() {
  view = object->GetInParents<Camera>();
  EnableGoToIcon();
}
void GoToLevelPlacement::OnDisabled() { DisableGoToIcon(); }

void GoToLevelPlacement::EnableGoToIcon() { Run(BeginSoon()); }
Routine GoToLevelPlacement::BeginSoon() {
  co_await Seconds(0.25f);  // the camera and the figure have found their places
  isWorking = true;
}

// A flight that is stopped halfway never reaches the line that shows the figure again, so that is
// done here. Setting isPlayerIconVisible to true lets the next watch bring the badge in if the
// figure is still out of sight.
void GoToLevelPlacement::DisableGoToIcon() {
  flight.Stop();
  isWorking = isEntered = false;
  isPlayerIconVisible = true;
  GoToLevelObj->SetActive(false);
  UIToPlayerMoveIcon->SetActive(false);
  if (auto icon = PlayerIconMove::Instance) icon->SetPlayerIconSpriteAndParticleStatus(true);
}

// --- watching the figure
bool GoToLevelPlacement::IsPlayerIconInBounds() const {
  auto seen = view->Seen();
  Vector2 place = PlayerIconMove::Instance->object->Position();
  auto bars = MapBarsMovement::Instance;
  bool isBarHanging = bars && bars->hangingBar && bars->hangingBar->IsActiveInTree();
  bool isInItsWay = isBarHanging && std::abs(place.x) < hangingBarHalf;
  // In a view from -5 to 5 the figure counts as seen between -3.08 and 3.28. Under a hanging bar,
  // which matters only for x between -3.8 and 3.8, the upper limit is 1.95.
  return place.y > seen.min.y + tabBar && place.y < seen.max.y - (isInItsWay ? hangingBar : topBar);
}

void GoToLevelPlacement::OnLateUpdate() {
  if (!isWorking || !PlayerIconMove::Instance) return;
  // Only the height is set, since the tween of Enter may still be moving the badge sideways.
  GoToLevelObj->SetLocalPosition({GoToLevelObj->LocalPosition().x, Spot().y});  // the window may have another size
  bool isVisible = IsPlayerIconInBounds();
  // Stores the new answer and compares it with the old one, so what follows runs once per change.
  if (std::exchange(isPlayerIconVisible, isVisible) == isVisible) return;
  if (!isPlayerIconVisible) Enter();
  else if (isEntered) flight = Run(GoToPlayerIcon());
}

// Half the view's height down from its middle, then DownPosition from there: a height of 10 and a
// y of 1 give -4.
Vector2 GoToLevelPlacement::Spot() const { return DownPosition - Vector2{0, view->Height / 2}; }

void GoToLevelPlacement::Enter() {
  // The figure may leave again while the icon is still flying back; that flight would show it at
  // its end.
  flight.Stop();
  UIToPlayerMoveIcon->SetActive(false);
  auto icon = PlayerIconMove::Instance;
  icon->SetPlayerIconSpriteAndParticleStatus(false);
  bool isHigher = icon->object->Position().y > view->object->Position().y;
  GoToLevelUpArrow->SetActive(isHigher);
  GoToLevelDownArrow->SetActive(!isHigher);
  isEntered = canClickGoToIcon = true;
  GoToLevelObj->SetActive(true);
  GoToLevelObj->SetLocalPosition(Spot() + Vector2{3, 0});
  Tween::MoveLocal(GoToLevelObj, Spot(), 0.3f).Ease(Ease::OutBack);
}

Routine GoToLevelPlacement::GoToPlayerIcon() {
  isEntered = false;
  auto flying = UIToPlayerMoveIcon;
  flying->SetPosition(GoToLevelObj->Position());
  flying->SetActive(true);
  GoToLevelObj->SetActive(false);
  auto icon = PlayerIconMove::Instance;
  Vector2 way = icon->object->Position() - flying->Position();
  // Ends when the rest is no longer than one frame's step, so the icon can't overshoot and the
  // division never meets a length of zero. At speed 22 and 60 frames a second a step is about
  // 0.37. The way is measured anew each frame, as both ends can move.
  while (way.Length() > MoveToLevelSpeed * Time::Delta()) {
    flying->SetPosition(flying->Position() + way * (MoveToLevelSpeed * Time::Delta() / way.Length()));
    co_await NextFrame();
    way = icon->object->Position() - flying->Position();
  }
  flying->SetActive(false);
  icon->SetPlayerIconSpriteAndParticleStatus(true);
}

// --- going back
void GoToLevelPlacement::TriggerCameraMovement() {
  if (!canClickGoToIcon || pageChange.IsRunning()) return;
  StaticPlayerPref::SetCurrentLevel(StaticPlayerPref::LastOpenedLevel());
  auto scenes = SceneManagement::Instance;
  // On another page the tap only changes the page. The camera is sent to the figure only if this
  // page is the newest.
  if (scenes->CurrentMapSceneIndex > scenes->MaxMapSceneIndex) {
    pageChange = scenes->ChangeMapToDown(true);
  } else if (scenes->CurrentMapSceneIndex < scenes->MaxMapSceneIndex) {
    pageChange = scenes->ChangeMapToUp(true);
  } else {
    canClickGoToIcon = false;
    auto icon = PlayerIconMove::Instance;
    icon->TeleportToLevelButton(StaticPlayerPref::LastOpenedLevel() + 1);
    auto place = icon->object->Position() + Vector2{0, goToTargetOffsetY};
    if (MapEndClouds::IsLandOpen()) place = MapEndClouds::Instance->ViewPlace(view->Height);
    MapCamera::Instance->StartSetMapPositionToGivenPosition(place);
  }
}
