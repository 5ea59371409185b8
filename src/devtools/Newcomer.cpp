#include "devtools/Newcomer.h"

#include "engine/DateTime.h"
#include "engine/Hand.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameInputManager.h"
#include "level/hud/TutorialManager.h"
#include "liveops/events/LifeController.h"

DESCRIBE(Newcomer, PlayUntilWon, DoNextThing)

// What leads on, from the most urgent.
static constexpr std::string_view buttons[] = {
    "ACCEPT",    "OK",   "No, thanks", "SPIN",  "OPEN",         "CLAIM", "CONTINUE",     "YES",
    "TRY AGAIN", "PLAY", "Pointed",    "Ready", "Tap to start", "STOP",  "Button_Close",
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

Task<> Newcomer::PlayUntilWon(int level) {
  while (StaticPlayerPref::LastOpenedLevel() < level) {
    DoNextThing();
    co_await Seconds(0.25f);
  }
}

void Newcomer::DoNextThing() {
  if (!LifeController::Instance->HasLife()) DeviceClock::Advance(TimeSpan::Minutes(LifeController::LifeCooldown));
  if (!player.MustWait() && !TryTapAny() && !TryTapPointed()) player.Tap();
}
