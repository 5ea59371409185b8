/*
 * Passes on those happenings of levels that may count for events. InGameEvents::Happened brings a
 * name, which becomes a type, and listeners of this class's own Happened hear of it if the level
 * is new or the type is three stars. CanHappen answers beforehand whether a level is left that
 * could bring such a happening.
 */
#include "liveops/events/daily/InGameEventTriggerManager.h"

#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/ChampionLevels.h"
#include "level/core/GameStateManager.h"
#include "level/core/InGameEvents.h"
#include "map/LevelUnlockManager.h"

using Types = NewDailyEventTypesPlaceHolder;

static bool IsLevelNew() {
  int level = StaticPlayerPref::CurrentLevel();
  // A level counts as won by its number or by its stars; champion levels count as new each time.
  bool wasWon = level <= StaticPlayerPref::LastOpenedLevel() || LevelStarController::Instance->LevelStars.Has(level);
  return !wasWon || SceneManagement::IsInChampionLevel();
}
static bool IsAnyLevelNew() {
  auto releases = LevelUnlockManager::Instance;
  return !releases || !releases->IsUnlockedLevelCompleted() || ChampionLevels::IsOpen.Ask();
}
static bool AreStarsLeft() {
  auto& stars = *LevelStarController::Instance;
  for (int level = 1; level <= StaticPlayerPref::LastOpenedLevel(); ++level)
    if (stars.TryGetLevelStarValue(level) < 3) return true;
  return false;
}
bool InGameEventTriggerManager::CanHappen(NewEventType type) {
  return IsAnyLevelNew() || (type == NewEventType::threeStars && AreStarsLeft());
}

static bool IsLevelPlayed() {
  auto state = GameStateManager::Instance;
  return state && !state->IsOver() && !SceneManagement::IsSceneChanging();
}

bool InGameEventTriggerManager::DoBallsCount() { return IsLevelPlayed() && IsLevelNew(); }

static auto hear = InGameEvents::Happened.Always([](std::string name, Vector2 position) {
  auto type = Types::TypeOf(name);
  if (type == NewEventType::blank) return Log::Error("No event knows of {0}", name);
  bool isBall = Types::IsTypeBooster(type) || Types::IsTypeColorBall(type);
  // Only balls need a level that is still played: others, such as three stars, may be told when it
  // is over.
  if (isBall && !IsLevelPlayed()) return;
  // Three stars are told only when they are new.
  if (type == NewEventType::threeStars || IsLevelNew()) InGameEventTriggerManager::Happened.Raise(type, position);
});
