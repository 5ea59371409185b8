#include "level/balls/BallPress.h"

#include "level/balls/BallLook.h"
#include "level/core/GameInputManager.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"

void BallPress::OnEnabled() { GameInputManager::Instance->OnClickedScreen.Add(this, &BallPress::TakeClick); }

// What can't be tapped through lies on a layer of its own, areas too. Others let the tap pass.
static bool TakesTap(const Collider& collider) {
  static const Layer mask("TapMask");
  return !collider.IsArea || collider.object->Layer == mask;
}

// The last of several; something else above them takes the tap.
Ref<BallBase> BallPress::BallUnder(const std::vector<Hit>& hits) {
  Ref<BallBase> ball;
  for (auto& hit : hits) {
    if (!TakesTap(*hit.collider)) continue;
    ball = BallOf(hit.collider);
    if (!ball) return nullptr;
  }
  return ball;
}

// A tap that can't begin a pass costs nothing, and is not kept for later.
void BallPress::TakeClick(const std::vector<Hit>& hits) {
  auto looper = GameLooperManager::Instance;
  LastClickedBall = BallUnder(hits);
  auto& ball = LastClickedBall;
  if (!ball || !ball->canAcceptInput() || !ball->isInteractable() || ball->isDestroyed) return;
  if (!looper->GetIsManagerActive() || looper->LooperData.BallsToBeExplodedCount != 0) return;
  Press(ball);
}

void BallPress::FillLooperData(std::vector<Ref<BallBase>> balls) {
  GameRelevantDatas::Instance->PayForFirstInput();
  auto& data = GameLooperManager::Instance->LooperData;
  data.LastClickedBall = LastClickedBall;
  data.LastClickedPosition = LastClickedBall->object->Position();
  data.LastClickedBallType = LastClickedBall->MainType;
  data.LastClickedBallSubType = LastClickedBall->SubType;
  data.BallsToBeExplodedCount = int(balls.size());
  data.BallsToBeExploded = std::move(balls);
}

void BallPress::Refuse(Ref<BallBase> ball) {
  if (auto look = ball->object->GetInChildren<BallLook>()) look->Refuse();
}
