/*
 * Starts and stops one event at the moments set in playEvent and stopEvent. The component's own
 * hooks deal with enabling, starting, disabling and destruction. For the moments of scenes there
 * is just the test IsMomentOf, which MusicManager asks when it follows a scene.
 */
#include "app/audio/AudioEventManager.h"

#include "app/scenes/SceneManagement.h"

DESCRIBE(AudioEventManager, playEvent, stopEvent, eventPath, isEventStarted, StartEvent, StopEvent)

void AudioEventManager::StartEvent() {
  if (isEventStarted) return;
  if (!event) event = std::make_shared<AudioEvent>(eventPath);
  event->Start();
  isEventStarted = true;
}
void AudioEventManager::StopEvent() {
  if (!isEventStarted) return;
  event->Stop();
  isEventStarted = false;
}

void AudioEventManager::OnEnabled() {
  if (playEvent == EventBehaviors::ManagerEnable) StartEvent();
}
void AudioEventManager::OnStart() {
  // Made even if nothing starts it yet, so that a subclass can set parameters on it once this has
  // run.
  if (!event) event = std::make_shared<AudioEvent>(eventPath);
  if (playEvent == EventBehaviors::GameStart) StartEvent();
}
void AudioEventManager::OnDisabled() {
  if (stopEvent == EventBehaviors::ManagerDisable) StopEvent();
}
void AudioEventManager::OnDestroyed() {
  if (stopEvent == EventBehaviors::GameStop) StopEvent();
}

bool AudioEventManager::IsMomentOf(SceneType scene, EventBehaviors moment) {
  switch (scene) {
    case SceneType::MainMenu:
      return moment == EventBehaviors::OnMainMenu;
    case SceneType::Map:
      return moment == EventBehaviors::OnMap || moment == EventBehaviors::OnMainMenuLeave;
    case SceneType::Level:
      return moment == EventBehaviors::OnLevel || moment == EventBehaviors::OnMainMenuLeave;
    case SceneType::MiniGame:
      return false;
  }
  return false;
}
