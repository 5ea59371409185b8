// Each coloured ball that its group or a disco ball pops hits the obstacles that it touches. One that only loses its
// honey does so too.
#include "level/balls/OnActionBase.h"
#include "level/core/Interaction.h"

class OnExplodeHitObstacles : public OnActionBase {
 public:
  std::vector<std::string> Obstacles;  // main types

 private:
  bool OnAction(const BallActionData& data) override;
};
DESCRIBE(OnExplodeHitObstacles, Obstacles)

// An obstacle takes one hit a frame: those of a whole group come one after the other.
class ObstacleHits : public SceneSingleton<ObstacleHits> {
 public:
  void Add(Ref<BallBase> obstacle, const BallActionData& hit) {
    if (++hits[obstacle->Index] == 1) Run(TakeHits(obstacle, obstacle->Index, hit));
  }

 private:
  Routine TakeHits(Ref<BallBase> obstacle, int index, BallActionData hit) {
    Interaction game("Game");
    for (; obstacle && !obstacle->isDestroyed && hits[index] > 0; --hits[index]) {
      obstacle->GetAffectedByNeighborWithPermission(hit);
      co_await NextFrame();
    }
    hits.Remove(index);
  }
  OrderedMap<int, int> hits;  // that are still to come, by the obstacles' indices
};
DESCRIBE(ObstacleHits)

bool OnExplodeHitObstacles::OnAction(const BallActionData& data) {
  auto ball = AttachedBall();
  bool isPopped = data.isFromUserInput || data.LastInteractedBallMainType == "Disco";
  if (!isPopped || data.isFromBoosterInput || ball->IsHeldBy(BallHold::Ice)) return false;  // tools do it by themselves
  auto hit = BallActionData::ByPlayer();
  hit.SetLastInteractedBall(ball->MainType, ball->SubType);
  for (auto& [index, neighbour] : ball->Neighboors)
    if (neighbour && neighbour->isVisible && std::ranges::count(Obstacles, neighbour->MainType) > 0)
      ObstacleHits::Instance->Add(neighbour, hit);
  return true;
}
