// All balls of the running level, in the order in which they came.
#pragma once
#include "level/balls/BallBase.h"

class BallManager : public SceneSingleton<BallManager> {
 public:
  using Balls = OrderedMap<int, Ref<BallBase>>;  // by their index

  bool TryAddBall(Ref<BallBase> ball);
  bool TryRemoveBall(Ref<BallBase> ball);
  Event<void(Ref<BallBase>)> OnBallAdded, OnBallRemove;

  Ref<BallBase> GetBallByName(const std::string& name) const;   // the name that it had when it came
  Balls* GetBallByMainType(const std::string& mainType) const;  // none if there has never been one
  std::vector<Ref<BallBase>> GetBallByMainTypeAsList(const std::string& mainType) const;
  std::vector<Ref<BallBase>> GetBallsByMainAndSubType(const std::string& mainType, const std::string& subType) const;
  OrderedMap<std::string, Balls>& GetBallsByTypesReference() { return BallsByTypes; }

  // The ball and all of its kind that touch it directly or through others, itself first. Balls under ice or honey and
  // those in a lock end the search. All stay marked as checked until the marks are taken off.
  std::vector<Ref<BallBase>> GetAllSimilarBallsWithSameSubType(Ref<BallBase> start);
  void TurnBallsIsCheckedTrueToFalse();

  Ref<BallBase> GetRandomVisibleBallFromMainType(const std::string& mainType) const;  // gives up after 100 tries
  Ref<BallBase> GetRandomVisibleBallFromMainTypeAndSubType(const std::string& mainType,
                                                           const std::string& subType) const;  // the first one
  // A new ball among the others. None, with an error in the log, if there is no such type.
  Ref<BallBase> CreateBall(const std::string& mainType, const std::string& subType, Vector2 position);
  // Where a visible ball of this type is, else a spawn point of the field that is played. None without either.
  std::optional<Vector2> FindPlaceInSight(const std::string& mainType) const;
  static Vector2 BesideObstacles(Vector2 place, Layers of);  // a metre aside of the one that it is close to, if any
  // In sight, near the coloured balls and a little aside of obstacles. Without such a place nothing comes.
  Ref<BallBase> TrySpawnBallByTypeAtRandomPosition(std::string mainType, std::string subType);

  // Special balls: which one an explosion sets off next.
  std::vector<std::string> BoostersInOrder{"Rocket", "CrossRocket", "BombBomb", "TNT"};
  bool DoBoostersTakeTurns = true;  // one at a time, in that order; else the nearest, at any time
  static bool IsBoosterBall(Ref<BallBase> ball);
  static int GetBoosterExplosionPriority(const std::string& mainType);  // lower goes first
  static std::vector<Ref<BallBase>> GetBoostersFromArray(const std::vector<Ref<Collider>>& colliders);
  static Ref<BallBase> GetHighestExplosionPriorityBoosterFromList(const std::vector<Ref<BallBase>>& balls,
                                                                  Ref<BallBase> explodingBall,
                                                                  Vector2 explodingPosition = {});

  void ChangeActiveGameBallsCanAcceptInput(bool canAcceptInput);
  void CollectEditorBalls();  // anew, from the scene

  Balls BallsByIndex;
  OrderedMap<std::string, Balls> BallsByTypes;
  OrderedMap<std::string, Ref<BallBase>> BallsByNames;
  OrderedMap<int, Ref<Object>> BallsByTransforms;
  OrderedMap<int, Ref<Object>> BallsByTransformsForTerrain;  // those that the terrain can push out
  std::vector<std::string> TypesToExcludeFromTerrain;        // whatever can be smaller than a coloured ball

 private:
  void ForgetName(Ref<BallBase> ball);
  std::vector<Ref<BallBase>> isCheckedTrueBallList;
};
