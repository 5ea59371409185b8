// What falls into a level of the older kind: knows the lists of the field that is played, and lets one of two systems
// follow them. Coloured balls wait until the view has come to rest; all others that a field begins with don't.
#pragma once
#include "classic/LevelJsonDataClass.h"
#include "level/core/SpawnPointManager.h"

class BallSpawnManager : public SceneSingleton<BallSpawnManager> {
 public:
  void StartAllCreates();  // the field begins, unless it has
  SpawnPointManager::Points SpawnPoints() const { return SpawnPointManager::Instance->PointsOf(field); }
  Ref<SpawnPoint> SpawnPointAt(int index) const;  // numbers past the last begin again; none without any
  bool AreColouredBallsAllowed() const;
  std::vector<std::string> GetCurrentNormalBallsColors() const;  // that fall in, or else that are there
  bool IsPlaced(const BallBase& ball) const { return std::ranges::count(placed, ball.Index) > 0; }  // by the level file

  bool UseNewSpawnSystem = true;    // or else the one that was there before
  bool AllSpawnStopControl = true;  // the view moves, or the level is won
  SpawnList FirstBallSpawnInfoObjects, NormalBallSpawnInfoObjects;
  Event<> OnFieldBegins;                      // with lists of its own
  Event<> OnSpawnsGoOn;                       // the view has come to rest, or other balls fall in from now on
  static constexpr float FrameTime = 0.016f;  // seconds; both systems count in these

 private:
  void OnAwake() override;
  void OnStart() override;
  void OnFieldSpawns(int fieldIndex, bool isStarted);
  void OnTrigger(const std::string& triggerId);
  void Swap(const SpawnInfoList* swap);

  LevelJsonDataClass record;
  std::vector<int> placed;  // indices of balls
  int field = -1;
};
