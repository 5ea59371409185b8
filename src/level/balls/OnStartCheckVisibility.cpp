/*
 * Waits for play to begin, gives the ball three seconds, and raises Reported if it is then slow
 * enough and not visible. OnEnabled sets the speed limit that this test needs. CheckVisibility may
 * also be called from outside to start the three seconds anew.
 */
#include "level/balls/OnStartCheckVisibility.h"

#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameStateManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/files/LevelDataHelper.h"

DESCRIBE(OnStartCheckVisibility, velocityThresholdForStop, gravityBaseScale, velocityThresholdForStopInternal,
         CheckVisibility)

static int FieldInPlay() { return SpawnPointManager::Instance ? SpawnPointManager::Instance->CurrentFieldIndex : 0; }

void OnStartCheckVisibility::OnEnabled() {
  // Scales the limit with gravity: at -19.62 it is 0.5 * 2 = 1.
  velocityThresholdForStopInternal = velocityThresholdForStop * std::abs(Physics::Gravity().y / gravityBaseScale);
}

// Fields are played from the highest down: balls that wait in later ones may well be out of sight.
void OnStartCheckVisibility::OnStart() {
  int field = Get<BallBase>()->FieldIndex;
  // With field 2 in play, balls of fields 0 to 2 aren't checked from here, while those of field 3
  // or -1 are.
  bool isWaiting = field >= 0 && field <= FieldInPlay();
  if (!isWaiting) Run(WaitForPlay());
}

Routine OnStartCheckVisibility::WaitForPlay() {
  auto state = GameStateManager::Instance;
  while (state && state->CurrentGameState != GameState::Play) co_await NextFrame();
  CheckVisibility();
}

void OnStartCheckVisibility::CheckVisibility() {
  // Drops a check still under way, so that repeated calls don't report the ball twice.
  StopRoutines();
  Run(CheckBallVisibility());
}

Routine OnStartCheckVisibility::CheckBallVisibility() {
  static constexpr float secondsToComeToRest = 3;
  co_await Seconds(secondsToComeToRest);
  if (!IsStillMoving() && !Get<BallBase>()->isVisible) EventSender(SetVisibilityData());
}

bool OnStartCheckVisibility::IsStillMoving() const {
  return Get<Body>()->Velocity.Length() > velocityThresholdForStopInternal;
}

VisibilityCheckData OnStartCheckVisibility::SetVisibilityData() const {
  auto ball = Get<BallBase>();
  VisibilityCheckData data;
  data.BallMainType = ball->MainType, data.BallSubType = ball->SubType;
  // If no level is loaded, the revision stays 0.
  if (auto level = LevelDataHelper::LoadScriptableLevel(StaticPlayerPref::CurrentLevel()))
    data.RevisionNumber = level->levelInfo.RevisionNumber;
  data.CurrentFieldIndex = FieldInPlay();
  data.UnVisibleBallPosition = object->Position();
  return data;
}
