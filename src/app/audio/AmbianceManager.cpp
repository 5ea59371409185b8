#include "app/audio/AmbianceManager.h"

#include "app/scenes/SceneManagement.h"

DESCRIBE(AmbianceManager)

void AmbianceManager::OnAwake() {
  if (!instance) instance = this;
  SceneManagement::SceneFocused.Add(this, &AmbianceManager::OnSceneChange);
}
// On the map also what was to end with the main menu ends.
void AmbianceManager::OnSceneChange(SceneType scene) {
  bool stops = scene == SceneType::Map
                   ? stopEvent == EventBehaviors::OnMainMenu || stopEvent == EventBehaviors::OnMainMenuLeave
                   : IsMomentOf(scene, stopEvent);
  if (IsMomentOf(scene, playEvent)) StartEvent();
  if (stops) StopEvent();
}
