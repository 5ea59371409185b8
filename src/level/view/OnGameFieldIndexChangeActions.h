// The way to the next game field: the camera glides down, what is left above it goes or comes along, and balls fall in
// there. It is beside the LevelFieldsManager.
#pragma once
#include "engine/Physics.h"
#include "level/balls/BallBase.h"

class OnGameFieldIndexChangeActions : public Component {
 public:
  Event<void(bool isChanging)> OnScreenChangeCor;  // it begins or has ended

  bool ShouldExplodeBall(const std::string& mainType) const;
  void ExplodeBallsOutOfScreen() const;
  void DestroyLevelObjectsOutOfScreen() const;

 private:
  void OnStart() override;
  void OnFieldIndexChanged(int previous, int current, int max);
  Routine ScreenChangeCor(int previous, int current);
  Routine TeleportAllBallsToTheirSpawns();
  Routine BringBackStragglers();
  void BringBack(BallBase& ball) const;

  float _screenMoveSpeed = 15;  // metres a second
  Ref<Collider> _currentGamefieldChangeTrigger;
  std::vector<std::string> PinnedBallTypesToBeExplodedWhenScreenChange;
  std::vector<std::string> LevelObjectsToDestroyWhenScreenChange;
  Running _currentScreenChangeCor, _stragglers;
};
