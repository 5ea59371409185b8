/*
 * Checks how the camera fits a field to the screen, and how play moves from a higher field down to
 * the next. Load builds a small level whose rig holds the camera, the area to be seen and a
 * trigger below it, so the trigger travels with the view. A ball falling through that trigger
 * lowers the field index and sends the rig down. What stays behind above is removed, and this must
 * not count as popped for goals or score.
 */
#include "engine/Input.h"
#include "engine/Test.h"
#include "level/balls/BallManager.h"
#include "level/core/ScoreManager.h"
#include "level/goals/MissionsManager.h"
#include "level/view/CameraSizeManager.h"
#include "level/view/LevelFieldsManager.h"

struct GameFields : testing::Test {
  TestWorld world;
  Ref<CameraSizeManager> camera;

  void Load() {
    camera = world.Load<CameraSizeManager>(R"({ "name": "Level",
      "GameStateManager": {}, "InteractionManager": {}, "BallManager": {}, "SpawnPointManager": {}, "MissionsManager": {},
      "ScoreManager": {}, "LevelFieldsManager": {},
      "OnGameFieldIndexChangeActions": { "_currentGamefieldChangeTrigger": "Rig/Way down" },
      "children": [{ "name": "Rig", "children": [
        { "name": "Camera", "Camera": { "Height": 14 },
          "CameraSizeManager": { "rink": "Area", "ScreenChangeTrigger": "../Way down" },
          "children": [{ "name": "Area", "Picture": { "Size": [10, 14] } }] },
        { "name": "Way down", "at": [0, -9], "BoxCollider": { "Size": [20, 1], "IsArea": true }, "TriggerGamefieldChange": {} }
      ] }] })");
  }
  // The score and goal actions run when the ball is disabled, whatever the cause, so a ball that
  // is merely cleared away passes through them as well.
  Ref<BallBase> Drop(Vector2 at, const char* body = "{}") {
    auto ball =
        world.Load<BallBase>(Format(R"({ "Body": {0}, "CircleCollider": {}, "BallNormal": { "MainType": "Normal" },
                    "OnStartAddToBallManager": { "ActionNamesToBeCalled": ["OnStart"] },
                    "OnDisableGiveScore": { "ActionNamesToBeCalled": ["OnObjDisable"] },
                    "OnObjDisableTryCountForMission": { "ActionNamesToBeCalled": ["OnObjDisable"] } })",
                                    body));
    ball->object->SetPosition(at);
    return ball;
  }
};

TEST_F(GameFields, AreSeenInTheirFullWidth) {
  // The area is 10 wide and 14 high. At 1080 x 2400 its full width needs a height of 10 * 2400 /
  // 1080 = 22.222; at 1000 x 1400 it is exactly 14, and at 2000 x 1000 the width would need only
  // 5, so the 14 stay.
  const struct {
    Vector2 screen;
    float height, up;
  } cases[] = {{{1080, 2400}, 22.222f, 2.0333f}, {{1000, 1400}, 14, -0.25f}, {{2000, 1000}, 14, -0.25f}};
  for (auto& c : cases) {
    Screen::SetSize(c.screen);
    Load();
    EXPECT_NEAR(camera->gameCamera->Height, c.height, 0.01f);
    EXPECT_NEAR(camera->MainCameraStartPosition.y, c.up, 0.01f);
    // Takes the whole level down at once, so that the managers of the next round don't meet the
    // old ones.
    camera->Rig()->Parent()->DestroyNow();
  }
}

TEST_F(GameFields, StayWholeInAWindowOfAnotherShape) {
  Screen::SetSize({1080, 1920});
  Load();
  // The first shape comes back at the end, to show that repeated changes leave no drift behind.
  const struct {
    Vector2 screen;
    float height, up;
  } cases[] = {{{1080, 2400}, 22.222f, 2.0333f}, {{1000, 1400}, 14, -0.25f}, {{1080, 2400}, 22.222f, 2.0333f}};
  for (auto& c : cases) {
    Screen::SetSize(c.screen);
    world.Frames(1);
    EXPECT_NEAR(camera->gameCamera->Height, c.height, 0.01f);
    EXPECT_NEAR(camera->Rig()->Position().y, c.up, 0.01f);
  }
  // Away from its start the rig must keep its place when the window changes; being put back to the
  // start would jump to another field.
  camera->Rig()->SetPosition({0, 30});  // at a higher field
  Screen::SetSize({1080, 1920});
  world.Frames(1);
  EXPECT_EQ(camera->Rig()->Position().y, 30);
}

TEST_F(GameFields, FollowEachOtherDownwards) {
  Load();
  auto level = std::make_shared<LevelInfo>();
  // Play begins at the highest index, here field 1 at the height 30, and counts down to field 0.
  level->FieldPositions.IndexPositions = {{0, {0, 0, 0}}, {1, {0, 30, 0}}};
  level->MissionEntries.Entries = {{"Normal", "", 0, 5}};
  auto goals = MissionsManager::Instance;
  goals->OnLevelDataLoaded(level);
  auto fields = LevelFieldsManager::Instance;
  fields->OnLevelDataLoaded(level);
  camera->Rig()->SetPosition({0, 30});
  world.Frames(2);

  // With the rig at 30 the trigger lies at 30 - 9 = 21, right where this ball is pinned. It still
  // doesn't end the field: the index is 1 until another ball falls in from 23.
  auto pinned = Drop({3, 21}, R"({ "Type": "Static" })");
  pinned->Pin();
  // A score and a place in the goal's count make it visible if clearing the ball away were taken
  // for a pop.
  pinned->Score = 50;
  world.Frames(3);
  goals->TryIncreaseCurrentlyInGame("Normal", "", pinned->Index);
  EXPECT_EQ(fields->CurrentFieldIndex, 1);
  Drop({0, 23});
  world.Play(4);
  EXPECT_EQ(fields->CurrentFieldIndex, 0);
  EXPECT_EQ(camera->Rig()->Position().y, camera->MainCameraStartPosition.y);
  EXPECT_FALSE(pinned) << "it lay above the new field";
  EXPECT_EQ(goals->MissionEntries->Entries[0].CurrentAmount, 0) << "and nobody has popped it";
  EXPECT_EQ(goals->MissionEntries->Entries[0].CurrentlyInGame, 0) << "another one can come";
  EXPECT_EQ(ScoreManager::Instance->GameScore(), 0);

  // Field 0 is the last, so going down once more changes nothing.
  fields->DecreaseCurrentFieldIndexByOne();
  EXPECT_EQ(fields->CurrentFieldIndex, 0);
}
