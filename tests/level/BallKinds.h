// Balls of every kind in the real level scene. They stay where a test puts them.
#pragma once
#include "OpenLevel.h"
#include "level/balls/BallTypesDataManager.h"

struct BallKinds : OpenLevel {
  BallKinds() { Open(""); }

  Ref<BallBase> Put(std::string mainType, std::string subType, Vector2 at) {
    auto kind = BallTypesDataManager::Instance->GetBallTemplateByType(mainType);
    auto ball = kind.Create<BallBase>(at, BallManager::Instance->object);
    ball->ChangeToType(std::move(subType));
    ball->Pin();
    ball->isVisible = true;
    return ball;
  }
};
