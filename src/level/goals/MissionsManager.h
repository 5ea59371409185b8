// The goals of a level: counts what is collected, lets it fly to the top bar, and wins the level when all is there.
// Mini games can derive one with goals of their own; it takes the place of this one.
#pragma once
#include "engine/Component.h"
#include "level/files/LevelInfo.h"
#include "level/goals/IMissionsManager.h"

class GoalFlight;
struct GoalTurn;

class MissionsManager : public SceneSingleton<MissionsManager>, public IMissionsManager {
 public:
  void TryIncreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int objectKey) override;
  void TryDecreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int objectKey) override;
  void TryIncreaseToMissions(std::string mainType, std::string subType, Vector2 startPosition) override;
  bool TryCheckIfMissionCanSpawnMore(const std::string& mainType, const std::string& subType) const override;
  void ForceCompleteAllMissions() override;
  void SetIsManagerActive(bool isActive) override { isManagerActive = isActive; }
  bool GetIsManagerActive() const { return isManagerActive; }

  virtual void OnLevelDataLoaded(std::shared_ptr<LevelInfo> levelInfo);
  virtual void LoadMissions();  // shows them
  bool AreAllMissionsCompleted() const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override { isManagerActive = false; }
  void OnQuit() override { isManagerActive = false; }
  virtual Routine FlyToGoal(int index, Sprite icon, Vector2 startPosition);

 private:
  Routine TryIncreaseToMissionsRoutine(std::string mainType, std::string subType, Vector2 startPosition);
  void CheckWinCondition(bool isAnyIncreased);
  bool IsComplete(int index) const;  // and all has arrived
  std::shared_ptr<GoalTurn> NextTurn(int index);
  Routine FlyByTheMiddle(GoalFlight flight, Vector2 from, Vector2 to);
  void ShowProgress(int index);
  void Win();

  struct Flights {
    int underWay = 0;
    double next = 0;  // when the next one may set off
  };
  OrderedMap<int, Flights> flights;  // by the goals' places

  // An animal that completes its goal comes to the middle of the screen first, then goes on. On either way one of so
  // many steps takes no frame of its own. The others say how it leaves the middle, and how small it arrives.
  float lineCollectInOutFirstSpeed = 3;
  int lineCollectInOutLastSpeed = 5;
  float lastAngledVectorRange = 0.001f, lastAngledVectorCurveRange = 10;
  float topBarInoutEndSize = 0.5f;
  bool isManagerActive = true;
};
