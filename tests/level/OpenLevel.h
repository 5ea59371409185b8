// A level in the real level scene, with balls that stay where a test puts them.
#pragma once
#include "Shelf.h"
#include "engine/Drawing.h"
#include "engine/Scenes.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/balls/BallManager.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"

struct OpenLevel : testing::Test {
  TestWorld world;
  Shelf& shelf = Shelf::Use();

  // `balls` are "Red 0 0, Red 1 0": a colour and a place each, in balls. They are Normal_Red_1, Normal_Red_2 and so on.
  // `header` and `more` are parts of the file. A world reads it once: opened again, the level is as it was the first
  // time.
  void Open(std::string_view balls, std::string_view header = "", std::string_view more = "") {
    std::string list;
    std::istringstream words{std::string(balls)};
    float x, y;
    int index = 0;
    for (std::string colour; words >> colour >> x >> y; words.ignore(1, ','))
      list += Format(
          R"({0}{ "Index": {1}, "MainType": "Normal", "SubType": "{2}", "Position": [{3}, {4}], "isPinned": true })",
          list.empty() ? "" : ", ", ++index, colour, x * apart, y * apart);
    shelf.files[Format("ScriptableLevel{0}", StaticPlayerPref::CurrentLevel())] = Format(
        R"({ "levelInfo": { "LevelNumber": 1, "MoveLimit": 20, "StarScore1": 1000, "StarScore2": 2000, "StarScore3": 3000,
             "FieldPositions": { "IndexPositions": [{}] }{0} }, "levelBalls": [{1}]{2} })",
        header, list, more);
    Scenes::Load("LevelCommon").Forget();
    world.Frames(10);
  }
  void Tap(float x, float y) { world.Tap(Scenes::Find("Game camera")->Get<Camera>()->ToScreen(Vector2{x, y} * apart)); }

  int Balls() const { return int(BallManager::Instance->BallsByIndex.Count()); }
  int Moves() const { return GameRelevantDatas::Instance->MoveAmount; }
  GameState State() const { return GameStateManager::Instance->CurrentGameState; }

 private:
  static constexpr float apart = 1.08f;  // metres from ball to ball, so that they touch
};
