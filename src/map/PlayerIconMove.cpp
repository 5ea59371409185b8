#include "map/PlayerIconMove.h"

#include "app/audio/AudioManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/time/DateTimeManager.h"
#include "level/endings/AfterLevel.h"
#include "level/hud/GameUIManager.h"
#include "map/GoToLevelPlacement.h"
#include "map/LevelUnlockManager.h"
#include "map/MapCamera.h"
#include "map/MapSlots.h"

DESCRIBE(PlayerIconMove, animTime, PlayerIconVisualObject, idleParticle, levelUnlockParticle, LevelPos, IsMoving,
         TeleportToLevelButton, IsLastLevelFinished, CanPlayerProceed, TogglePlayerIcon, GetPlayerIconVisualObject)

static constexpr float pageWay = 20;  // that it walks to leave a page or to enter one

static auto isMapThere = AfterLevel::IsMapThere.Always([] { return bool(PlayerIconMove::Instance); });

static int Won() { return StaticPlayerPref::LastOpenedLevel(); }
static int Released() { return LevelUnlockManager::GetLatestAvailableLevel(); }

static bool IsPopupThere() {
  auto windows = WindowManager::Instance;
  return windows && windows->activeWindow;
}
static void SetButtonsUsable(bool areUsable) {
  auto hud = GameUIManager::Instance;
  if (!hud) return;
  if (areUsable) hud->ActivateDeactiveButtons();
  else hud->DeactivateActiveButtons();
}

bool PlayerIconMove::CanPlayerProceed(int lastOpenedLevel) { return lastOpenedLevel < Released(); }
bool PlayerIconMove::IsLastLevelFinished() { return Won() == Released(); }

// --- standing
void PlayerIconMove::SetPlayerIconSpriteAndParticleStatus(bool isShown) {
  idleParticle->SetActive(isShown);
  PlayerIconVisualObject->SetActive(isShown);
}

void PlayerIconMove::PlaceAt(Vector2 position) {
  if (Distance(object->Position(), position) > 0.01f) PlayerIconVisualObject->Get<Animator>()->Play("Appear");
  object->SetPosition(position);
  LevelPos = position;
}

void PlayerIconMove::TeleportToLevelButton(int level) {
  auto button = MapCamera::Instance->GetLevelButton(std::min(level, Released()));
  PlaceAt(button ? button->object->Position() : PlaceOutsidePage(level));
}

Vector2 PlayerIconMove::PlaceOutsidePage(int level) const {
  auto& buttons = MapCamera::Instance->levelButtons;
  bool isBelow = buttons.empty() || level < buttons.front()->LevelNumber;
  return isBelow ? Vector2{0, -1000} : buttons.back()->object->Position() + Vector2{0, 1000};
}

// --- coming to the map
void PlayerIconMove::MovePosition(bool) {
  int current = StaticPlayerPref::CurrentLevel();
  bool isNewest = current == Won();
  TeleportToLevelButton(isNewest && !AfterLevel::Instance->playerIconCanMove ? current + 1 : current);
  SetPlayerIconSpriteAndParticleStatus(true);
  owedGoods = Run(GiveOwedGoods());
  if (isNewest) Run(FollowWin());
}

// Whatever the player is still to get comes here: also after a replay, and when the game was closed before.
Routine PlayerIconMove::GiveOwedGoods() {
  while (SceneManagement::IsSceneChanging()) co_await NextFrame();
  AfterLevel::Instance->isNewLevelCompleted = false;
  Giving how(&InOutRules::levelWinMapCoinsInOutRule, PlayerIconVisualObject);
  how.leaving = [](GiftType kind, InOutPrefs& flight) {
    if (kind != GiftType::Coin) return;
    flight.FinishActions.Always([] { AudioManager::Instance->PlaySoundOneShot(MenuAudioNames::SpendCoin); });
  };
  co_await Goods::GiveRest(std::move(how));
}

// The button of the next level, or the last that there is.
Ref<LevelButton> PlayerIconMove::FindTarget() const {
  auto& map = *MapCamera::Instance;
  if (map.levelButtons.empty()) return {};
  int next = std::min(Won() + 1, Released());
  int first = map.levelButtons.front()->LevelNumber, last = map.levelButtons.back()->LevelNumber;
  return map.GetLevelButton(std::clamp(next, first, last));
}

Routine PlayerIconMove::FollowWin() {
  auto target = FindTarget();
  if (!target) co_return;
  ++isMoving;
  bool isUnlockDue = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::lastOpenedLevelButtonActive) != 0;
  if (isUnlockDue && target->LevelNumber > Won()) target->SetButtonColor(false);
  co_await MapSlots::DailyEventSequence.Raise();
  co_await MapSlots::OffersAfterWin.Raise();
  --isMoving;
  co_await WaitForQuiet();
  co_await MapSlots::LevelChest.Raise(Won());

  if (!IsLastLevelFinished()) SetButtonsUsable(false);
  auto& isShownOnce = LevelUnlockManager::Instance->isNewLevelsShownOnce;
  if (!isShownOnce) isShownOnce = TryDisplayNewLevelsPopup(false);
  co_await WalkOn(target);
  auto scenes = SceneManagement::Instance;
  if (scenes && scenes->isGonnaMoveOutToNewMap) co_await LeavePage();
  else if (!MapSlots::AreCropsReady.Raise()) co_await OpenLevelStart(target);
  SetButtonsUsable(true);
}

// The player sees the map, and nothing lies or flies over it.
Routine PlayerIconMove::WaitForQuiet() {
  auto isBusy = [this] {
    auto scenes = SceneManagement::Instance;
    auto flights = InOutManager::Instance;
    return (scenes && (!scenes->isSceneFocused || scenes->IsLoadingScreensActive)) ||
           SceneManagement::IsSceneChanging() || IsPopupThere() || owedGoods.IsRunning() ||
           (flights && flights->IsInProgress());
  };
  while (isBusy()) co_await EndOfFrame();
}

// --- to the next level
Routine PlayerIconMove::WalkOn(Ref<LevelButton> target) {
  auto scenes = SceneManagement::Instance;
  if (scenes && scenes->isGonnaMoveOutToNewMap) co_return;
  bool canWalk = std::exchange(AfterLevel::Instance->playerIconCanMove, false);
  bool isUnlockDue = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::lastOpenedLevelButtonActive) != 0;
  if (canWalk) {
    idleParticle->Get<Animator>()->Trigger("Leave");
    PlayerIconVisualObject->Get<Animator>()->Trigger("Walk");
    co_await MoveToTarget(target->object->Position());
    PlayerIconVisualObject->Get<Animator>()->Trigger("Stand");
  }
  idleParticle->SetActive(false);
  MapCamera::Instance->haltScroll = false;
  if (isUnlockDue) co_await AnimateLevelButton(target);
  PlaceAt(target->object->Position());
  idleParticle->SetActive(true);
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastOpenedLevelButtonActive, 0);
}

Routine PlayerIconMove::MoveToTarget(Vector2 target) {
  auto scenes = SceneManagement::Instance;
  auto goTo = GoToLevelPlacement::Instance;
  bool isEntering = scenes && std::exchange(scenes->isGonnaMoveInToNewMap, false);
  if (isEntering && goTo) goTo->DisableGoToIcon();
  if (isEntering) object->SetPosition(target - Vector2{0, pageWay});
  co_await Tween::Move(object, target, animTime).Ease(Ease::InOutSine);
  if (isEntering && goTo) goTo->EnableGoToIcon();
}

Routine PlayerIconMove::AnimateLevelButton(Ref<LevelButton> button) {
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::OpenLevelButtonSound);
  auto opening = button->OpenLevelButton();
  co_await Seconds(LevelButton::closingTime);
  levelUnlockParticle->Play();
  co_await opening;
}

Routine PlayerIconMove::LeavePage() {
  if (auto goTo = GoToLevelPlacement::Instance) goTo->DisableGoToIcon();
  auto scenes = SceneManagement::Instance;
  co_await Tween::Move(object, object->Position() + Vector2{0, pageWay}, animTime).Ease(Ease::InSine);
  scenes->isGonnaMoveOutToNewMap = false;
  ++scenes->MaxMapSceneIndex;
  scenes->ChangeMapToUp(false);
}

Routine PlayerIconMove::OpenLevelStart(Ref<LevelButton> target) {
  co_await Seconds(0.5f);
  if (SceneManagement::IsSceneChanging()) co_return;
  int next = Won() + 1, current = StaticPlayerPref::CurrentLevel();
  bool isNext = target->LevelNumber == next, isHere = current == next || current == Won();
  if (!isNext || !isHere) {
    Log::Info("Cannot open menu play! Debug vars : SceneManagement.IsCurrentSceneMap  : {0} {1} {2}",
              SceneManagement::IsCurrentSceneMap(), isNext, isHere);
    co_return;
  }
  Log::Info("Opening Menu PLay! Level : {0}", next);
  LevelSlots::OpenMenuPlay.Raise(next, true, false);
}

// A level may have been opened in the middle of it.
void PlayerIconMove::OnDisabled() {
  isMoving = 0;
  SetButtonsUsable(true);
}

// --- when all levels have been won
NewLevelsOptions PlayerIconMove::NewLevelsOptionFromRemainingTime() {
  auto releases = LevelUnlockManager::Instance;
  bool isNextKnown = !releases->AreAllLevelsUnlocked() && releases->NextUnlockRemainingTime() < TimeSpan::Days(7);
  return isNextKnown ? NewLevelsOptions::Countdown : NewLevelsOptions::ComingSoon;
}

bool PlayerIconMove::TryDisplayNewLevelsPopup(bool force) {
  if (!IsLastLevelFinished() && !force) return false;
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
