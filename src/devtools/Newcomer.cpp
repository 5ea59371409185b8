#include "devtools/Newcomer.h"

#include "app/popups/WindowManager.h"
#include "engine/DateTime.h"
#include "engine/Hand.h"
#include "engine/Time.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameInputManager.h"
#include "level/hud/TutorialManager.h"
#include "liveops/events/LifeController.h"

DESCRIBE(Newcomer, PlayUntilWon, DoNextThing, Pause)

// What leads on, from the most urgent.
static constexpr std::string_view buttons[] = {
    "ACCEPT",
    "OK",
    "No, thanks",
    "SPIN",
    "OPEN",
    "CLAIM",
    "CONTINUE",
    "NO",
    "TRY AGAIN",
    "PLAY",
    "Pointed",
    "Ready",
    "Tap to start",
    "STOP",
    "Tutorial/Shade",
    "Tap to skip",
    "LEVEL DONE!",
    "Popup_GameWin",
    "Popup_Bar_PrePlay",
};

static bool TryTapAny() {
  return std::ranges::any_of(buttons, [](auto button) { return Hand::TryTap(button); });
}

// The button that a hand points at.
static bool TryTapPointed() {
  auto tutorials = TutorialManager::Instance;
  auto button = tutorials ? tutorials->Pointed() : nullptr;
  return button && Hand::TryTap("Bar_Bottom/" + button->Name);
}

// After a look at it: more may be still to come.
bool Newcomer::TryClose() {
  static constexpr double look = 6;  // seconds
  auto windows = WindowManager::Instance;
  auto shown = windows ? windows->activeWindow : Ref<Object>();
  if (shown != window) window = shown, shownAt = Time::Now();
  return Time::Now() - shownAt > look && Hand::TryTap("Button_Close");
}

Task<> Newcomer::PlayUntilWon(int level) {
  while (StaticPlayerPref::LastOpenedLevel() < level) {
    DoNextThing();
    co_await Seconds(Pause);
  }
}

void Newcomer::DoNextThing() {
  if (!LifeController::Instance->HasLife()) DeviceClock::Advance(TimeSpan::Minutes(LifeController::LifeCooldown));
  if (!player.MustWait() && !TryTapAny() && !TryTapPointed() && !TryClose()) player.Tap();
}
