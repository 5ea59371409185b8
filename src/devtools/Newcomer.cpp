#include "devtools/Newcomer.h"

#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/DateTime.h"
#include "engine/Hand.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameInputManager.h"
#include "level/hud/TutorialManager.h"
#include "liveops/events/LifeController.h"
#include "map/MapCamera.h"
#include "map/PlayerIconMove.h"

DESCRIBE(Newcomer, PlayUntilWon, DoNextThing, Pause)

// What leads on, from the most urgent.
static constexpr std::string_view buttons[] = {
    "ACCEPT",      "OK",           "No, thanks",    "SPIN",
    "OPEN",        "CLAIM",        "CONTINUE",      "JOIN IN",
    "NO",          "TRY AGAIN",    "PLAY",          "Pointed",
    "Ready",       "Tap to start", "STOP",          "Tutorial/Shade",
    "Tap to skip", "LEVEL DONE!",  "Popup_GameWin", "Popup_Bar_PrePlay",
};

// Whoever is asked for a name has one.
static bool TryWrite() {
  auto windows = WindowManager::Instance;
  auto asking = windows && windows->activeWindow ? windows->activeWindow->GetInChildren<TextField>() : nullptr;
  if (!asking || !asking->Text.empty()) return false;
  asking->Set("Newcomer");
  return true;
}

// The button that a hand points at.
static bool TryTapPointed() {
  auto tutorials = TutorialManager::Instance;
  auto button = tutorials ? tutorials->Pointed() : nullptr;
  return button && Hand::TryTap("Bar_Bottom/" + button->Name);
}

// The level that the player's figure stands at.
static int LevelOfFigure(const MapCamera& map) {
  Vector2 place = PlayerIconMove::Instance->object->Position();
  auto distance = [place](auto& button) { return Distance(button->object->Position(), place); };
  return (*std::ranges::min_element(map.levelButtons, {}, distance))->LevelNumber;
}

// Who has played an old level again stands there, and the map's badge leads only to him.
static bool TryFollowRoad(int next) {
  auto map = MapCamera::Instance;
  if (!map || map->levelButtons.empty() || LevelOfFigure(*map) >= next - 1) return false;
  constexpr float partOfScreen = 600;
  auto button = map->GetLevelButton(next);
  bool isBelow = button && !PlayerIconMove::IsLastLevelFinished() &&
                 button->object->Position().y < map->Get<Camera>()->Seen().Center().y;
  Hand::Scroll(isBelow ? -partOfScreen : partOfScreen);
  return true;
}

// From another page of the home screen to the map, and from anywhere there to the next level or stage, or, if there is
// none, to what the sign at the end of the road says.
static bool TryFindBack() {
  auto windows = WindowManager::Instance;
  if (!SceneManagement::IsCurrentSceneMap() || !windows) return false;
  if (!windows->IsMapTabActive()) return Hand::TryTap("Bar_Main/Map");
  int next = StaticPlayerPref::LastOpenedLevel() + 1;
  bool hasChest = MapCamera::IsCovered.Ask(next);
  return Hand::TryTap(hasChest ? "LevelChestMap" : Format("LevelButton {0}", next)) ||
         Hand::TryTap("Fairground/Stage") || (PlayerIconMove::IsLastLevelFinished() && Hand::TryTap("End sign")) ||
         TryFollowRoad(next) || Hand::TryTap("GoToLevel/Badge");
}

double Newcomer::SecondsHere() {
  auto windows = WindowManager::Instance;
  auto shown = windows ? windows->activeWindow : Ref<Object>();
  if (shown && !shown->IsActiveInTree()) shown = {};  // it waits on another page
  if (shown != window) window = shown, shownAt = Time::Now();
  return Time::Now() - shownAt;
}

// After a look at what is there: more may be still to come. Balls under a window aren't for taps, which would hit it.
bool Newcomer::TryLeave() {
  static constexpr double look = 6;
  if (SecondsHere() < look) return bool(window);
  return Hand::TryTap("Button_Close") || (!window && TryFindBack());
}

// Its buttons lead nowhere, as that of a new name which is the old one.
bool Newcomer::TryGiveUpWindow() {
  static constexpr double patience = 30;
  return SecondsHere() > patience && window && Hand::TryTap("Button_Close");
}

Task<> Newcomer::PlayUntilWon(int level) {
  while (StaticPlayerPref::LastOpenedLevel() < level) {
    DoNextThing();
    co_await Seconds(Pause);
  }
}

void Newcomer::DoNextThing() {
  if (!LifeController::Instance->HasLife()) DeviceClock::Pass(TimeSpan::Minutes(LifeController::LifeCooldown));
  if (player.MustWait() || TryGiveUpWindow() || TryWrite()) return;
  if (!Hand::TryTapAny(buttons) && !TryTapPointed() && !TryLeave()) player.Tap();
}
