// At the end the window of the next level opens by itself.
#include "app/buttons/LevelSlots.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "map/MapCamera.h"
#include "map/PlayerIconMove.h"
#include "map/turns/MapTurn.h"

class NextLevelTurn : public MapTurn {
  Routine Take() override {
    co_await Seconds(0.5f);
    int won = StaticPlayerPref::LastOpenedLevel(), next = won + 1, current = StaticPlayerPref::CurrentLevel();
    bool isNext = PlayerIconMove::CanPlayerProceed(won) && MapCamera::Instance->IsLevelInCurrentMap(next);
    bool isHere = current == next || current == won;  // else the player has turned to another level meanwhile
    if (isNext && isHere) {
      Log::Info("Opening Menu PLay! Level : {0}", next);
      LevelSlots::OpenMenuPlay.Raise(next, true, false);
    } else {
      Log::Info("Cannot open menu play! Debug vars : SceneManagement.IsCurrentSceneMap  : {0} {1} {2}",
                SceneManagement::IsCurrentSceneMap(), isNext, isHere);
    }
  }
};
DESCRIBE(NextLevelTurn)
