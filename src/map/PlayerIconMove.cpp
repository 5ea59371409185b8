/*
 * Places the player's figure on the map and walks it on. MovePosition puts it at a level and hands
 * the visit to MapTurns; WalkOn then does the walk, opens the next button and places the figure
 * for good. They share playerIconCanMove, which WalkOn uses up, and the pref behind IsUnlockDue,
 * which it clears last. Two flags of SceneManagement turn a walk into one that leaves a page or
 * enters one.
 */
#include "map/PlayerIconMove.h"

#include "app/audio/AudioManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/time/DateTimeManager.h"
#include "level/core/ChampionLevels.h"
#include "level/endings/AfterLevel.h"
#include "map/GoToLevelPlacement.h"
#include "map/LevelUnlockManager.h"
#include "map/MapCamera.h"
#include "map/MapEndClouds.h"
#include "map/turns/MapTurns.h"

DESCRIBE(PlayerIconMove, animTime, PlayerIconVisualObject, idleParticle, levelUnlockParticle, LevelPos, IsMoving,
         TeleportToLevelButton, IsLastLevelFinished, CanPlayerProceed, TogglePlayerIcon, GetPlayerIconVisualObject)

static constexpr float pageWay = 20;  // that it walks to leave a page or to enter one

static auto isMapThere = AfterLevel::IsMapThere.Always([] { return bool(PlayerIconMove::Instance); });

static int Won() { return StaticPlayerPref::LastOpenedLevel(); }
static int Released() { return LevelUnlockManager::GetLatestAvailableLevel(); }

static bool IsUnlockDue() {  // the next level's button still has to open
  return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::lastOpenedLevelButtonActive) != 0;
}

bool PlayerIconMove::CanPlayerProceed(int lastOpenedLevel) { return lastOpenedLevel < Released(); }
bool PlayerIconMove::IsLastLevelFinished() { return Won() == Released(); }

// --- standing
void PlayerIconMove::SetPlayerIconSpriteAndParticleStatus(bool isShown) {
  idleParticle->SetActive(isShown);
  PlayerIconVisualObject->SetActive(isShown);
}

// So that the button above can be seen and tapped: the figure would stand before it. It leans to the middle of the
// screen, or a little to the edge where it would have to lie down for that: there are buttons, too.
static float LeanAt(Vector2 position) {
  constexpr float height = 2.2f, room = 43, furthest = 52, outwards = 4;  // in metres and degrees
  float side = position.x < 0 ? -1 : 1;
  for (auto& button : MapCamera::Instance->levelButtons) {
    auto way = button->object->Position() - position;
    // A button straight above is at 90 degrees and gives 43. Right of the middle, one at 80
    // degrees gives 33, and one at 100 gives 53: that isn't below 52, so the figure turns by 4 the
    // other way.
    float lean = room - (90 - way.Angle()) * side;  // to the middle
    if (way.Length() < height && lean > 0 && lean < room * 2) return side * (lean < furthest ? lean : -outwards);
  }
  return 0;
}

void PlayerIconMove::PlaceAt(Vector2 position) {
  // Measured before the figure is set down: placing it again where it stands, as after a walk,
  // doesn't play "Appear". The lean is worked out anew even then, since WalkTo has straightened
  // the figure.
  if (Distance(object->Position(), position) > 0.01f) PlayerIconVisualObject->Get<Animator>()->Play("Appear");
  object->SetPosition(position);
  Tween::Turn(PlayerIconVisualObject, LeanAt(position), 0.2f);
  LevelPos = position;
}

// A level past the last released one means the station, if the land there is open. Otherwise it is
// cut down: with 100 released, 101 stands at button 100.
void PlayerIconMove::TeleportToLevelButton(int level) {
  if (level > Released() && MapEndClouds::IsLandOpen()) return PlaceAt(MapEndClouds::Instance->Station->Position());
  auto button = MapCamera::Instance->GetLevelButton(std::min(level, Released()));
  PlaceAt(button ? button->object->Position() : PlaceOutsidePage(level));
}

// With buttons 21 to 40 on the page, level 15 goes to y -1000 and level 45 to 1000 above the last
// button. The buttons have to be in rising order. An empty list is asked about first, because
// front() and back() need an element.
Vector2 PlayerIconMove::PlaceOutsidePage(int level) const {
  auto& buttons = MapCamera::Instance->levelButtons;
  bool isBelow = buttons.empty() || level < buttons.front()->LevelNumber;
  return isBelow ? Vector2{0, -1000} : buttons.back()->object->Position() + Vector2{0, 1000};
}

// --- coming to the map
static MapVisit WhatBringsThePlayer() {
  // The first case that fits wins. After another level the mini game isn't asked about, so its
  // flag stays set for a later visit; MovePosition clears it only when it was the reason.
  if (StaticPlayerPref::CurrentLevel() != Won()) return MapVisit::OtherLevel;
  if (StaticPlayerPref::HasLastOpenedMiniGameWon()) return MapVisit::MiniGame;
  return IsUnlockDue() ? MapVisit::NewLevel : MapVisit::Start;
}

void PlayerIconMove::MovePosition(bool) {
  int current = StaticPlayerPref::CurrentLevel();
  auto visit = WhatBringsThePlayer();
  if (visit == MapVisit::MiniGame) StaticPlayerPref::SetHasLastOpenedMiniGameWon(false);
  bool isAtNewest = visit != MapVisit::OtherLevel;
  // With 12 as the newest level won, the figure stands at 12 if it may still walk, so that WalkOn
  // has a way to go, and otherwise at 13 at once. After an older level it stands at that level.
  TeleportToLevelButton(isAtNewest && !AfterLevel::Instance->playerIconCanMove ? current + 1 : current);
  SetPlayerIconSpriteAndParticleStatus(true);
  auto target = FindTarget();
  // Prepares the button that WalkOn will open. When the last level is won, the target is the
  // button of a level already won, so it is left as it is.
  if (target && isAtNewest && IsUnlockDue() && !IsLastLevelFinished()) target->SetButtonColor(false);
  MapTurns::Instance->Begin(visit);
}

bool PlayerIconMove::IsMoving() const { return MapTurns::Instance && MapTurns::Instance->StopsLevels(); }

// --- to the next level
// Its button, or that of the last level that there is; none if it is on another page.
Ref<LevelButton> PlayerIconMove::FindTarget() const {
  return MapCamera::Instance->GetLevelButton(std::min(Won() + 1, Released()));
}

Routine PlayerIconMove::WalkOn() {
  auto scenes = SceneManagement::Instance;
  // Leaving the page replaces the rest of the walk. playerIconCanMove and the due unlock are left
  // as they are.
  if (scenes && scenes->isGonnaMoveOutToNewMap) {
    co_await LeavePage();
    co_return;
  }
  auto target = FindTarget();
  if (!target) co_return;
  // Read and cleared in one step, so a second call doesn't walk again. Without a target the
  // routine has ended before this, and the flag is kept.
  bool canMove = std::exchange(AfterLevel::Instance->playerIconCanMove, false);
  // After the last level the way leads to the station and not to a button. The map moves there
  // instead of the figure, and no button opens; Won() + 1 below then finds the station.
  bool isBehindRoad = IsLastLevelFinished() && MapEndClouds::IsLandOpen();
  if (canMove && isBehindRoad) co_await MapCamera::Instance->MoveTheMapForChampion();
  else if (canMove) co_await WalkTo(target->object->Position());
  idleParticle->SetActive(false);
  MapCamera::Instance->haltScroll = false;
  if (IsUnlockDue() && !isBehindRoad) co_await AnimateLevelButton(target);
  TeleportToLevelButton(Won() + 1);
  idleParticle->SetActive(true);
  // Cleared after the opening has played: if the routine is broken off earlier, the unlock is
  // still due the next time.
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastOpenedLevelButtonActive, 0);
}

Routine PlayerIconMove::WalkTo(Vector2 place) {
  if (Distance(object->Position(), place) < 0.01f) co_return;
  idleParticle->Get<Animator>()->Trigger("Leave");
  PlayerIconVisualObject->Get<Animator>()->Trigger("Walk");
  Tween::Turn(PlayerIconVisualObject, 0, 0.2f);
  co_await MoveToTarget(place);
  PlayerIconVisualObject->Get<Animator>()->Trigger("Stand");
}

Routine PlayerIconMove::MoveToTarget(Vector2 target) {
  auto scenes = SceneManagement::Instance;
  auto goTo = GoToLevelPlacement::Instance;
  // The flag is cleared as it is read, so just one walk enters the page. That walk starts 20 below
  // its target: for a button at y 50, from y 30.
  bool isEntering = scenes && std::exchange(scenes->isGonnaMoveInToNewMap, false);
  if (isEntering && goTo) goTo->DisableGoToIcon();
  if (isEntering) object->SetPosition(target - Vector2{0, pageWay});
  co_await Tween::Move(object, target, animTime).Ease(Ease::InOutSine);
  if (isEntering && goTo) goTo->EnableGoToIcon();
}

Routine PlayerIconMove::AnimateLevelButton(Ref<LevelButton> button) {
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::OpenLevelButtonSound);
  // Awaited only at the end, so that the particles can start closingTime seconds later while the
  // button is still opening.
  auto opening = button->OpenLevelButton();
  co_await Seconds(LevelButton::closingTime);
  levelUnlockParticle->Play();
  co_await opening;
}

// If the next page can't be had, the figure waits for the player above this one.
Routine PlayerIconMove::LeavePage() {
  // WalkOn has made sure that there is a SceneManagement. The turn on the map ends before the
  // figure sets off.
  MapTurns::Instance->End();
  auto goTo = GoToLevelPlacement::Instance;
  if (goTo) goTo->DisableGoToIcon();
  auto scenes = SceneManagement::Instance;
  co_await Tween::Move(object, object->Position() + Vector2{0, pageWay}, animTime).Ease(Ease::InSine);
  // Cleared before the page changes, or the next WalkOn would leave again.
  scenes->isGonnaMoveOutToNewMap = false;
  co_await scenes->ChangeMapToUp(false);
  TeleportToLevelButton(Won() + 1);
  if (goTo) goTo->EnableGoToIcon();
}

// --- when all levels have been won
NewLevelsOptions PlayerIconMove::NewLevelsOptionFromRemainingTime() {
  auto releases = LevelUnlockManager::Instance;
  // Six days and 23 hours give a countdown, seven full days don't. Whether anything is still to be
  // unlocked is asked first, so the time is looked at only if there is a next release.
  bool isNextKnown = !releases->AreAllLevelsUnlocked() && releases->NextUnlockRemainingTime() < TimeSpan::Days(7);
  return isNextKnown ? NewLevelsOptions::Countdown : NewLevelsOptions::ComingSoon;
}

// With force the popup comes even if levels are left to win, but champion levels still keep it
// away. Without network time or a connection the player is told so, and the result is false.
bool PlayerIconMove::TryDisplayNewLevelsPopup(bool force) {
  if (!IsLastLevelFinished() && !force) return false;
  if (ChampionLevels::IsAvailable.Ask()) return false;  // he goes on there
  auto clock = DateTimeManager::Instance;
  if (clock && clock->IsUsingNetworkTime() && InternetConnectionListener::IsOnline()) {
    if (auto windows = WindowManager::Instance)
      windows->OpenWindowOption(windows->newLevelsComingSoon, NewLevelsOptionFromRemainingTime(),
                                WindowOpenOrders::NormalPriority);
    return true;
  }
  SceneSlots::OpenNoInternet.Raise();
  return false;
}
