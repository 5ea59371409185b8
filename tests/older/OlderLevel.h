// A level of the older kind, with balls that stay where a test puts them.
#pragma once
#include "../level/OpenLevel.h"
#include "level/balls/BallTypesDataManager.h"

struct OlderLevel : OpenLevel {
  OlderLevel() { StaticPlayerPref::SetLastOpenedLevel(20); }

  // `record` is more of the level's record, `more` of its file.
  void OpenOlder(std::string_view balls, std::string_view record = "", std::string_view more = "") {
    Open(balls, "",
         Format(R"(, "classicLevel": { "moves": 20, "collectibleInfo": { "normalBallTypeList":
                      [{ "normalBallType": "Pink", "amount": 30 }] }{0} }{1})",
                record, more));
    world.Play(0.5f);
  }

  // A place counts in balls.
  Ref<BallBase> Put(const std::string& mainType, const std::string& subType, float x, float y) {
    auto ball = BallManager::Instance->CreateBall(mainType, subType, Vector2{x, y} * 1.08f);
    ball->Pin();
    ball->isVisible = true;
    return ball;
  }
  static int Count(const char* mainType) {
    return int(BallManager::Instance->GetBallByMainTypeAsList(mainType).size());
  }
};
