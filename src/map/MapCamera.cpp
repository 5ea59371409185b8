/*
 * Moves the view over a page of the map and decides which level buttons, clouds and edges it has.
 * OnEnabled brings the page up to date, then goes to the level in focus and starts the player's
 * icon. After that OnUpdate turns touches into a tap, a drag or a glide, with pressed, touched and
 * deltaV carrying the state from frame to frame. Places pass through ApplyBounds, which needs the
 * bounds that ResetBounds sets and the height that FitToScreen sets.
 */
#include "map/MapCamera.h"

#include "app/flyins/RewardSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Tween.h"
#include "engine/Wheel.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/endings/AfterLevel.h"
#include "level/files/LevelDataStore.h"
#include "map/LevelUnlockManager.h"
#include "map/MapEndClouds.h"
#include "map/PlayerIconMove.h"
#include "map/harvest/HarvestManager.h"

DESCRIBE(MapCamera, Heights, cloud, cloudOffset, cameraSetPositionOffset, haltScroll, haltScrollForChampionsLeague,
         mapSlide, CurrentLastPlayableLevel, levelButtons, MoveToTop, MoveToBottom, SetLevelButtons,
         IsLevelInCurrentMap, IsLatestLevelInCurrentMap, StartSetMapPositionToActiveButton,
         StartSetMapPositionToGivenButton, GetLevelButton)

void MapCamera::OnAwake() {
  view = Get<Camera>();
  buttons = object->Parent()->GetAllInChildren<MapButton>();
  levelButtons = object->Parent()->GetAllInChildren<LevelButton>();
  // The tests for the page's range, the first and last button and the access by index all rely on
  // this order.
  std::ranges::sort(levelButtons, {}, [](auto& button) { return button->LevelNumber; });
}

// Also when the player comes back from a level.
void MapCamera::OnEnabled() {
  touched = mapSlide = false;
  deltaV = 0;
  pressed = {};
  FitToScreen();
  // Levels are unlocked first, because the buttons, clouds and bounds below are worked out from
  // the latest available level. The way to the button comes last, as it is clamped to those
  // bounds.
  LevelUnlockManager::Instance->UnlockLevels();
  SetLevelButtons();
  ResetCloudsBoundsButtons();
  auto levels = LevelDataStore::Instance;
  if (levels && !levels->IsBundleDownloadComplete())
    levels->LevelDownloadComplete.Add(this, [this](RequestResult) { ResetCloudsBoundsButtons(); });
  Run(SetMapPositionToActiveButton(true));
}

// --- the levels of this page
bool MapCamera::IsLevelInCurrentMap(int level) const {
  return !levelButtons.empty() && level >= levelButtons.front()->LevelNumber &&
         level <= levelButtons.back()->LevelNumber;
}
bool MapCamera::IsLatestLevelInCurrentMap() const {
  return IsLevelInCurrentMap(LevelUnlockManager::GetLatestAvailableLevel());
}
Ref<LevelButton> MapCamera::GetLevelButton(int level) const {
  auto found = std::ranges::find(levelButtons, level, [](auto& button) { return button->LevelNumber; });
  return found == levelButtons.end() ? Ref<LevelButton>() : *found;
}

// The place counts from 0 in the sorted buttons and is no level number: on a page that begins with
// level 21, place 0 is level 21.
static auto levelButton = RewardSlots::LevelButton.Always([](int place) {
  auto map = MapCamera::Instance;
  bool isThere = map && place < int(map->levelButtons.size());
  return isThere ? map->levelButtons[std::size_t(place)]->object : Ref<Object>();
});

void MapCamera::SetLevelButtons() {
  // With 20 as the last opened level, the buttons up to 21 count as passed and only 21 is the
  // active one.
  int next = StaticPlayerPref::LastOpenedLevel() + 1;
  for (auto& button : levelButtons) {
    bool isPassed = button->LevelNumber <= next;
    button->SetActive(button->LevelNumber == next, isPassed);
    button->SetButtonStyle(isPassed, LevelStarController::Instance->TryGetLevelStarValue(button->LevelNumber));
  }
}

void MapCamera::ResetCloudsBoundsButtons() {
  // Set before the rest, since ShowEnd and ShowLevelButtons read it.
  CurrentLastPlayableLevel = LevelUnlockManager::GetLatestAvailableLevel();
  if (auto harvest = HarvestManager::Instance) harvest->ShowFieldsOf(CurrentLastPlayableLevel);
  ShowEnd();
}

// The order matters: whether there are clouds depends on the land, and the upper bound on both. If
// the last released level is on another page or is this page's last button, there is nothing to
// hide and the clouds go.
void MapCamera::ShowEnd() {
  auto last = GetLevelButton(CurrentLastPlayableLevel);
  auto land = MapEndClouds::Instance;
  if (land) land->EnableChampionsLeagueIfAvailable(last);
  bool hasClouds = last && last != MaxLevelButtonInCurrentMap() && !MapEndClouds::IsLandOpen();
  cloud->SetActive(hasClouds);
  if (hasClouds) cloud->SetPosition({0, last->object->Position().y + cloudOffset});
  ShowLevelButtons();
  ResetBounds();
}

void MapCamera::ShowLevelButtons() {
  for (auto& button : levelButtons) {
    int level = button->LevelNumber;
    button->object->SetActive(level <= CurrentLastPlayableLevel && !IsCovered.Ask(level));
  }
  LevelButtonsShown.Raise();
}

void MapCamera::ResetBounds() {
  lowerBound = Heights.x;
  if (MapEndClouds::IsLandOpen()) upperBound = MapEndClouds::Instance->Top(view->Height);
  else upperBound = cloud->IsActive() ? std::min(cloud->Position().y, Heights.y) : Heights.y;
}

// --- going to a place
Vector2 MapCamera::ApplyBounds(Vector2 position) const {
  float half = view->Height / 2;
  // With bounds 0 and 100 and a view 20 high, the middle stays between 10 and 90. On a page lower
  // than the view the outer max wins, so the lower edge is kept.
  return {0, std::max(lowerBound + half, std::min(position.y, upperBound - half))};
}
// The edge itself is no place for the middle of the view; GoTo brings it back by half the view's
// height.
void MapCamera::MoveToTop() { GoTo({0, upperBound}); }
void MapCamera::MoveToBottom() { GoTo({0, lowerBound}); }

// The level that comes next or, after a replay, the one that was played. A page without either begins where the player
// has come in, or where the way to the next level is shortest.
Vector2 MapCamera::FocusPosition() const {
  // With 20 won, a replay of 12 shows 12, while a first win of 20 shows 21, raised by the offset.
  // Needs at least one button on the page, which the caller checks.
  int won = StaticPlayerPref::LastOpenedLevel(), current = StaticPlayerPref::CurrentLevel();
  bool isBehindRoad = won == current && !AfterLevel::Instance->playerIconCanMove;
  if (isBehindRoad && MapEndClouds::IsLandOpen()) return MapEndClouds::Instance->ViewPlace(view->Height);
  auto at = [](const Ref<LevelButton>& button) { return button->object->Position(); };
  auto next = GetLevelButton(won + 1), played = GetLevelButton(current);
  auto scenes = SceneManagement::Instance;
  if (!next && scenes && scenes->isMovedFromLowerToUpper) return at(levelButtons.front());
  if (!next && scenes && scenes->isMovedFromUpperToLower) return at(levelButtons.back());
  if (played && (!next || won > current)) return at(played);
  // Neither level is here: the page begins at its end nearer to the player's progress.
  if (!next) return at(won < levelButtons.front()->LevelNumber ? levelButtons.front() : levelButtons.back());
  return at(next) + Vector2{0, cameraSetPositionOffset};
}

Routine MapCamera::SetMapPositionToActiveButton(bool withPlayerIconMove) {
  if (levelButtons.empty()) co_return;
  GoTo(FocusPosition());
  co_await Seconds(0.1f);
  if (withPlayerIconMove) BeginPlayerIconMove();
}

Routine MapCamera::SetMapPositionToGivenButton(int index, bool withPlayerIconMove) {
  int last = int(levelButtons.size()) - 1;
  if (index < 0 || index > last) co_return;
  auto here = levelButtons[index]->object->Position();
  // The view goes to the middle between this button and the one after it. The last button has none
  // after it, so the min pairs it with itself.
  auto after = levelButtons[std::min(index + 1, last)]->object->Position();
  GoTo(Mix(here, after, 0.5f) + Vector2{0, cameraSetPositionOffset});
  co_await Seconds(0.1f);
  if (withPlayerIconMove) BeginPlayerIconMove();
}

void MapCamera::BeginPlayerIconMove() {
  if (auto icon = PlayerIconMove::Instance) icon->MovePosition(false);
  else Log::Error("CANT FIND PLAYERICONMOVE INSTANCE! Critical Error!");
}

Running MapCamera::StartSetMapPositionToGivenPosition(Vector2 position) { return Run(MoveTo(position)); }
Routine MapCamera::MoveTo(Vector2 position) {
  // A glide that is left over would pull against the tween. The target is clamped once, before the
  // way begins.
  deltaV = 0;
  co_await Tween::Move(object, ApplyBounds(position), moveTime).Ease(Ease::InOutCubic);
  mapSlide = false;
}

Running MapCamera::MoveTheMapForChampion() { return Run(MoveToLand()); }
Routine MapCamera::MoveToLand() {
  static constexpr float seconds = 1;
  auto land = MapEndClouds::Instance;
  auto figure = PlayerIconMove::Instance;
  deltaV = 0;
  // Not awaited: both tweens take the same second, so waiting for the figure below is enough.
  Tween::Move(object, ApplyBounds(land->ViewPlace(view->Height)), seconds).Ease(Ease::InOutSine);
  co_await Tween::Move(figure->object, land->Station->Position(), seconds).Ease(Ease::InOutSine);
}

// The page is as wide as any screen.
void MapCamera::FitToScreen() {
  // A hundred pixels are one metre, so 1920 pixels give a height of 19.2. The view is set only
  // when this value changes, which leaves a height set elsewhere alone.
  float height = Screen::Size().y / 100;
  if (std::exchange(fittedTo, height) != height) view->Height = height;  // testers look from further away
}
void MapCamera::OnLateUpdate() {
  FitToScreen();
  // Done each frame, even with no finger on the map, so that a new height or bound takes hold and
  // tweens stay on the page too.
  object->SetPosition(ApplyBounds(object->Position()));
}

// --- the player's finger, or the mouse's wheel
static constexpr float braking = 10;  // of the gliding map, in parts of its speed a second

bool MapCamera::CanDrag() const {
  auto windows = WindowManager::Instance;
  bool isCovered = windows && (windows->activeWindow || !windows->IsMapTabActive());
  return !isCovered && !haltScroll && !haltScrollForChampionsLeague;
}

void MapCamera::OnUpdate() {
  auto touches = Pointer::Touches();
  if (touches.empty()) mapSlide = false;
  // A second finger or a window cancels the touch: the button goes back without a tap and the map
  // stops. As touched is now false, the finger that remains can't drag until it is put down anew.
  if (!CanDrag() || touches.size() > 1) {
    LetGoOfButton();
    touched = false;
    deltaV = 0;
  } else if (touches.empty()) {
    // A glide covers its speed divided by braking, so a turn of 100 adds a speed of 10 and moves
    // the map by about one metre.
    deltaV += Wheel::Turned() / 100 * braking;
    Glide();
  } else {
    auto& touch = touches.front();
    if (touch.phase == Pointer::Touch::Began) Begin(touch);
    else if (touch.phase == Pointer::Touch::Ended) End();
    else if (touched) Drag(touch);
    else if (touch.phase == Pointer::Touch::Moved) mapSlide = true;
  }
}

void MapCamera::Begin(const Pointer::Touch& touch) {
  // A finger stops the gliding map, even one that lands on the interface.
  deltaV = 0;
  firstTouch = touch.position;
  if (Pointer::IsOverInterface()) return;
  touched = true;
  auto place = view->ToWorld(touch.position);
  auto found = std::ranges::find_if(buttons, [&](auto& button) { return button->Has(place); });
  if (found == buttons.end()) return;
  pressed = *found;
  pressed->SetPressed(true);
}

void MapCamera::Drag(const Pointer::Touch& touch) {
  static constexpr float steady = 20;  // pixels that a finger may slip during a tap
  if (Distance(firstTouch, touch.position) > steady) LetGoOfButton();
  // While a button is held the map keeps still. After a slip of more than 20 pixels the button is
  // let go, and the same finger drags from then on.
  if (pressed) return;
  // The view moves against the finger: 50 pixels down take it 0.5 metres up.
  float way = -touch.moved.y / 100;
  object->SetPosition(ApplyBounds(object->Position() + Vector2{0, way}));
  // Touches don't come once a frame: a single frame without one must not stop the map.
  static constexpr float newest = 0.4f;
  // Goes 0.4 of the way to the newest speed: from 10, one frame without movement leaves 6. The
  // check avoids a division by zero.
  if (Time::Delta() > 0) deltaV += (way / Time::Delta() - deltaV) * newest;
}

void MapCamera::End() {
  touched = mapSlide = false;
  // Kept here because LetGoOfButton empties pressed. A tap and a glide exclude each other.
  auto tapped = pressed;
  LetGoOfButton();
  if (tapped) tapped->Tap();
  else Glide();  // without a frame's rest
}

void MapCamera::LetGoOfButton() {
  if (pressed) pressed->SetPressed(false);
  pressed = {};
}

void MapCamera::Glide() {
  if (deltaV == 0) return;
  // The way is the exact sum of a speed that fades within the frame, so two short frames go as far
  // as one long one.
  float kept = std::exp(-braking * Time::Delta());  // goes equally far with slow frames
  object->SetPosition(ApplyBounds(object->Position() + Vector2{0, deltaV * (1 - kept) / braking}));
  deltaV *= kept;
  // Fading alone would never reach zero.
  if (std::abs(deltaV) < 0.05f) deltaV = 0;
}
