// Each coloured ball that pops clears the ground that it touches. If its group or a disco ball has popped it, it hits
// the obstacles there, too.
#include "level/balls/OnActionBase.h"
#include "level/core/Interaction.h"

class OnExplodeHitObstacles : public OnActionBase {
 public:
  std::vector<std::string> Obstacles;  // main types
  std::string Ground;

 private:
  bool OnAction(const BallActionData& data) override;
};
DESCRIBE(OnExplodeHitObstacles, Obstacles, Ground)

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
  if (!ball->isDestroyed || data.isFromBoosterInput) return false;  // tools hit what is beside by themselves
  bool hitsObstacles = data.isFromUserInput || data.LastInteractedBallMainType == "Disco";
  auto hit = BallActionData::ByPlayer();
  hit.SetLastInteractedBall(ball->MainType, ball->SubType);
  for (auto& [index, neighbour] : ball->Neighboors)
    if (neighbour &&
        (neighbour->MainType == Ground || (hitsObstacles && std::ranges::count(Obstacles, neighbour->MainType) > 0)))
      ObstacleHits::Instance->Add(neighbour, hit);
  return true;
}
