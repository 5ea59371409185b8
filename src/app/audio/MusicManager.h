// Music that changes with the place, by chance and in its tempo: one event, led by its parameters.
#pragma once
#include "app/audio/AudioEventManager.h"

struct Tempo {
  int value = 0;       // of the tempo parameter
  int activeTime = 0;  // seconds
};
enum class PickMode { Random, Serial };               // only serial ones go through the tempos
enum class RepeatMode { None, AllOver, RandomPick };  // only all over begins again

class MusicManager : public AudioEventManager {
 public:
  static inline Ref<MusicManager> instance;  // the first one

  // Every so many seconds its state changes between 1 and 2, and now and then to 3. Below 1 it stays.
  int stateSwitchTimer = 0;
  int stateSwitchProbability = 0;  // of state 3, in ninths
  EventBehaviors stateSwitchStart = EventBehaviors::GameStart, stateSwitchStop = EventBehaviors::GameStop;

  std::vector<Tempo> tempos;
  EventBehaviors startTempo = EventBehaviors::GameStart, stopTempo = EventBehaviors::GameStop;
  ::PickMode pickMode = PickMode::Random;
  ::RepeatMode repeatMode = RepeatMode::None;

  void SetStateSwitchRandomly();
  void StartTempo();
  void OnSceneChange(SceneType scene);
  void OnChainBreak();

 private:
  void OnAwake() override;
  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override;
  void OnDestroyed() override;

  void FollowTo(SceneType scene);
  void InvokeStateSwitch();
  void CancelStateSwitch();
  Routine SwitchStates();
  void SetTempo();
  Routine PickNextTempo();
  void Set(const char* parameter, float value);
  void OnParameterChange();

  float sceneIndex = 0, stateSwitch = 0, tempo = 0, chain = 0;  // the event's parameters
  bool isSwitchStarted = false, isTempoStarted = false;
  int currentTempoIndex = 0;
  Running switching;
};
