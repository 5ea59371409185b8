/*
 * Leads one event by its parameters: scenes set the index and reset the chain, one routine
 * switches the state and another goes through the tempos. A change goes through Set to the event,
 * then OnParameterChangeAction is raised, and OnParameterChange reads the values back into the
 * fields. The hooks call those of AudioEventManager first, because its OnStart makes the event and
 * Set drops values while there is none.
 */
#include "app/audio/MusicManager.h"

#include "app/audio/BusAudioManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"

DESCRIBE(Tempo, value, activeTime)
DESCRIBE(MusicManager, stateSwitchTimer, stateSwitchProbability, stateSwitchStart, stateSwitchStop, tempos, startTempo,
         stopTempo, pickMode, repeatMode, sceneIndex, stateSwitch, tempo, chain, isSwitchStarted, isTempoStarted,
         currentTempoIndex, SetStateSwitchRandomly, StartTempo, OnSceneChange, OnChainBreak)

void MusicManager::OnAwake() {
  if (!instance) instance = this;
  auto& buses = *BusAudioManager::Instance;
  buses.OnChainBreakAction.Add(this, &MusicManager::OnChainBreak);
  buses.OnParameterChangeAction.Add(this, &MusicManager::OnParameterChange);
  SceneManagement::SceneFocused.Add(this, &MusicManager::OnSceneChange);
}
void MusicManager::OnEnabled() {
  AudioEventManager::OnEnabled();
  if (stateSwitchStart == EventBehaviors::ManagerEnable) InvokeStateSwitch();
}
void MusicManager::OnStart() {
  AudioEventManager::OnStart();
  if (stateSwitchStart == EventBehaviors::GameStart) InvokeStateSwitch();
  // Makes up for a scene that came into focus before there was an event to take its parameters.
  OnSceneChange(SceneManagement::GetSceneType(SceneManagement::CurrentSceneName()));
  if (startTempo == EventBehaviors::GameStart) StartTempo();
}
void MusicManager::OnDisabled() {
  AudioEventManager::OnDisabled();
  if (stateSwitchStop == EventBehaviors::ManagerDisable) CancelStateSwitch();
}
void MusicManager::OnDestroyed() {
  AudioEventManager::OnDestroyed();
  if (stateSwitchStop == EventBehaviors::GameStop) CancelStateSwitch();
}

// --- parameters
void MusicManager::Set(const char* parameter, float value) {
  if (event) event->SetParameter(parameter, value);
}
void MusicManager::OnParameterChange() {
  if (!event) return;
  sceneIndex = event->Parameter(BusAudioManager::sceneIndexParameterName);
  stateSwitch = event->Parameter(BusAudioManager::stateSwitchParameterName);
  tempo = event->Parameter(BusAudioManager::tempoParameterName);
  chain = event->Parameter(BusAudioManager::chainParameterName);
}
void MusicManager::OnChainBreak() {
  Set(BusAudioManager::chainParameterName, 1);
  BusAudioManager::Instance->OnParameterChangeAction.Raise();
}

void MusicManager::OnSceneChange(SceneType scene) {
  Set(BusAudioManager::chainParameterName, 0);
  // A mini game leaves event, states, tempo and scene index as they are; just the chain goes back
  // to 0.
  if (scene != SceneType::MiniGame) FollowTo(scene);
  BusAudioManager::Instance->OnParameterChangeAction.Raise();
}

static int IndexOf(SceneType scene) {  // of the level or the page of the map
  if (scene == SceneType::Level) return StaticPlayerPref::CurrentLevel();
  auto scenes = SceneManagement::Instance;
  return scene == SceneType::Map && scenes ? scenes->CurrentMapSceneIndex : 0;
}

void MusicManager::FollowTo(SceneType scene) {
  constexpr auto leave = EventBehaviors::OnMainMenuLeave;  // stops neither the event nor the tempo
  if (IsMomentOf(scene, playEvent)) StartEvent();
  if (IsMomentOf(scene, stopEvent) && stopEvent != leave) StopEvent();
  if (IsMomentOf(scene, stateSwitchStart)) InvokeStateSwitch();
  if (IsMomentOf(scene, stateSwitchStop)) CancelStateSwitch();
  if (IsMomentOf(scene, startTempo)) StartTempo();
  bool endsTempo = IsMomentOf(scene, stopTempo) && stopTempo != leave;
  bool beganWithLeave = scene != SceneType::MainMenu && startTempo == leave;
  if (endsTempo || beganWithLeave) isTempoStarted = false;  // the running one is the last
  // Comes after StartEvent, which may have made the event just now; set earlier, the index would
  // be lost.
  Set(BusAudioManager::sceneIndexParameterName, float(IndexOf(scene)));
}

// --- states
void MusicManager::InvokeStateSwitch() {
  // The flag keeps a second routine from running beside the first, as several moments can lead
  // here. CancelStateSwitch clears it, so that a later moment can begin anew.
  if (isSwitchStarted) return;
  isSwitchStarted = true;
  if (stateSwitchTimer > 0) switching = Run(SwitchStates());
}
void MusicManager::CancelStateSwitch() {
  switching.Stop();
  isSwitchStarted = false;
}
Routine MusicManager::SwitchStates() {
  while (true) {
    SetStateSwitchRandomly();
    co_await Seconds(float(stateSwitchTimer));
  }
}
void MusicManager::SetStateSwitchRandomly() {
  if (stateSwitchTimer < 1 || !event) return;
  int state = int(event->Parameter(BusAudioManager::stateSwitchParameterName));
  float chance = Random::Range(0.0f, 9.0f);
  // State 3 is always left, for 1 or 2: a chance of 4.7 gives 4 % 2 + 1 = 1, and 5.2 gives 2. From
  // the others, a probability of 3 leads to state 3 a third of the time; otherwise 1 becomes 2, 2
  // becomes 1, and 0, never set, becomes 1.
  int next = state == 3 ? int(chance) % 2 + 1 : chance < float(stateSwitchProbability) ? 3 : state % 2 + 1;
  Set(BusAudioManager::stateSwitchParameterName, float(next));
  BusAudioManager::Instance->OnParameterChangeAction.Raise();
}

// --- tempo
void MusicManager::StartTempo() {
  if (isTempoStarted) return;
  isTempoStarted = true;
  if (tempos.empty() || pickMode != PickMode::Serial) return;
  SetTempo();
  Run(PickNextTempo());
}
void MusicManager::SetTempo() {
  // From here on this manager holds the first one's event, so its later parameters go there too.
  if (instance && instance->event) event = instance->event;
  Set(BusAudioManager::tempoParameterName, float(tempos[currentTempoIndex].value));
  BusAudioManager::Instance->OnParameterChangeAction.Raise();
}
Routine MusicManager::PickNextTempo() {
  do {
    // StartTempo has already set the present tempo, so its time is waited out before moving on.
    // With three tempos the index runs 0, 1, 2, 0; in the other repeat modes the value simply
    // stays.
    co_await Seconds(float(tempos[currentTempoIndex].activeTime));
    if (repeatMode != RepeatMode::AllOver) co_return;
    currentTempoIndex = (currentTempoIndex + 1) % int(tempos.size());
    SetTempo();
  } while (isTempoStarted);
}
