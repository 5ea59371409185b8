// Starts and stops an event of music or ambience at moments of the game.
#pragma once
#include "app/audio/AudioEvent.h"
#include "engine/Component.h"

enum class SceneType;

enum class EventBehaviors {
  GameStart,
  GameStop,  // when the manager is destroyed
  ManagerEnable,
  ManagerDisable,
  OnMainMenu,  // these when the player sees such a scene
  OnMap,
  OnLevel,
  OnMainMenuLeave,  // a map or a level
};

class AudioEventManager : public Component {
 public:
  EventBehaviors playEvent = EventBehaviors::GameStart, stopEvent = EventBehaviors::GameStop;
  std::string eventPath;
  void StartEvent();
  void StopEvent();

 protected:
  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override;
  void OnDestroyed() override;

  // Whether a moment that was set is that of a scene which the player sees now.
  static bool IsMomentOf(SceneType scene, EventBehaviors moment);

  std::shared_ptr<AudioEvent> event;
  bool isEventStarted = false;
};
