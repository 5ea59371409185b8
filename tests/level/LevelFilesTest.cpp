/*
 * Checks the way of a level from its file to a scene that can be played. LevelDataHelper loads and
 * keeps the files that the tests put on the Shelf, and refuses broken, oversized or far-reaching
 * ones. Other tests take the parts one by one: unknown names, level numbers, the copy that is
 * played on, and the curves of the ground. LevelScene adds a scene around the loader: Play lays
 * out the file, Load builds from it, and the tests then look at the balls.
 */
#include "Shelf.h"
#include "engine/Shape.h"
#include "level/balls/BallManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/core/TerrainChecker.h"
#include "level/files/ScriptableLevelLoader.h"

struct LevelFiles : testing::Test {
  TestWorld world;
  Shelf& shelf = Shelf::Use();
};

TEST_F(LevelFiles, AreTriedFiveTimesAndThenKept) {
  shelf.files["ScriptableLevel7"] = R"({ "levelInfo": { "LevelNumber": 7, "IsHardLevel": true } })";
  // The first call uses up five of the seven failures and gives up. The second fails twice more
  // and succeeds at its third try, which makes 5 + 3 = 8 loads.
  shelf.failures = 7;
  EXPECT_FALSE(LevelDataHelper::LoadScriptableLevel(7));
  EXPECT_EQ(shelf.loads, 5);
  auto level = LevelDataHelper::LoadScriptableLevel(7);
  ASSERT_TRUE(level);
  EXPECT_EQ(shelf.loads, 8);
  EXPECT_EQ(level->LevelNumber(), 7);
  EXPECT_TRUE(LevelDataHelper::IsHardLevel(7));
  EXPECT_EQ(shelf.loads, 8) << "it is there now";

  // Text that can't be read gives no level instead of an exception, and such a level isn't hard.
  shelf.files["ScriptableLevel8"] = "{ broken";
  EXPECT_FALSE(LevelDataHelper::LoadScriptableLevel(8));
  EXPECT_FALSE(LevelDataHelper::IsHardLevel(8));
}

TEST_F(LevelFiles, WithMoreThanCanBePlayedAreRefused) {
  // Makes a JSON array with count copies of one. The first copy is there before the loop, which
  // adds count - 1 more, so count has to be at least 1.
  auto many = [](int count, const std::string& one) {
    std::string all = "[" + one;
    while (--count) all += "," + one;
    return all + "]";
  };
  // Each text goes too far in one respect: terrains, points of a path, spawn entries, or balls to
  // spawn. The last has a maximum of just 1, but what is left to spawn is 1 - (-2000000000) =
  // 2000000001.
  const std::string faults[] = {
      R"({ "simplifiedTerrains": )" + many(3000, "{}") + "}",
      R"({ "simplifiedTerrains": [{ "PathData": { "Points": )" + many(9000, "[1, 2]") + "} }] }",
      R"({ "levelInfo": { "SpawnData": { "Datas": [{ "Entries": )" + many(3000, "{}") + "}] } } }",
      R"({ "levelInfo": { "SpawnData": { "Datas": [{ "Entries": [{ "MaxAmount": 2000000000 }] }] } } })",
      R"({ "levelInfo": { "SpawnData": { "Datas": [{ "Entries": [{ "MaxAmount": 1, "CurrentAmount": -2000000000 }] }] } } })",
  };
  for (auto& fault : faults) {
    shelf.files["ScriptableLevel9"] = fault;
    EXPECT_FALSE(LevelDataHelper::LoadScriptableLevel(9)) << fault.substr(0, 60);
    // The message is checked as well, since a level that is refused for another reason would also
    // come back empty.
    EXPECT_NE(world.News().find("are too many for a level"), std::string::npos);
  }
}

TEST_F(LevelFiles, ThatReachAbsurdlyFarAreRefused) {
  // Points, their handles, balls and field centres are each tried alone. In the third text the
  // point is only 1 away, and the scale takes it to 3e9, so scaled positions have to be measured.
  for (auto* fault :
       {R"("simplifiedTerrains": [{ "PathData": { "Points": [[0, 1e30]] } }])",
        R"("simplifiedTerrains": [{ "PathData": { "Points": [[0, 0, "Handles", [0, -3e9]]] } }])",
        R"("simplifiedTerrains": [{ "Scale": [1, 3e9], "PathData": { "Points": [[0, 1]] } }])",
        R"("levelBalls": [{ "Position": [1001, 0] }])",
        R"("levelInfo": { "FieldPositions": { "IndexPositions": [{ "_fieldCenterPosition": [0, 1e9] }] } })"}) {
    shelf.files["ScriptableLevel9"] = Format("{ {0} }", fault);
    EXPECT_FALSE(LevelDataHelper::LoadScriptableLevel(9)) << fault;
  }
}

// Players would see white squares, and testers nothing in the log.
TEST_F(LevelFiles, TellWhatIsUnknownInThem) {
  // A group is known when SpawnData names it, so "Balls" passes while "Bals" and "Latr" don't.
  // "Normal Pinkk" stands in a goal and in a ball but is told once. The colour of a lock hides in
  // the JSON text inside AdditionalData and is looked up too.
  auto level = FromJson<ScriptableLevel>(R"({
    "levelInfo": {
      "MissionEntries": { "Entries": [{ "MainType": "Normal", "SubType": "Pinkk" }, { "MainType": "Disco" }, { "MainType": "Normal", "SubType": "Pink" }] },
      "SpawnData": { "Datas": [{ "SpawnGroupDataName": "Balls", "Entries": [{ "MainType": "Normall", "SubTypesWithSliders": [{ "SubType": "Red" }] }] }] },
      "SpawnConditions": { "Datas": [{ "SwapDatas": [{ "ChangeFromSpawnGroupDataName": "Balls", "ChangeToSpawnGroupDataName": "Latr" }] }] }
    },
    "spawnPoints": [{ "SpawnData": { "AssignedSpawnGroupDataName": "Balls" } }, { "SpawnData": { "AssignedSpawnGroupDataName": "Bals" } }],
    "levelBalls": [{ "MainType": "Normal", "SubType": "Pinkk" }, { "MainType": "Rock", "SubType": "Rock" }],
    "simplifiedTerrains": [{ "TerrainType": "Farm" }, { "TerrainType": "Frm" }],
    "levelObjects": [{ "LevelObjType": "Lokc" }, { "LevelObjType": "Lock", "AdditionalData": "{\"SubMatchType\":\"Redd\"}" }]
  })");
  EXPECT_EQ(level.Unknown(), R"("Normal Pinkk", "Bals", "Latr", "Normall Red", "Frm", "Lokc", "Normal Redd")");
}

TEST(LevelNames, TellTheirNumber) {
  // The first run of digits counts, so "Level5-7" is 5. A number that doesn't fit into an int
  // gives nothing instead of a wrapped value.
  const struct {
    const char* text;
    std::optional<int> number;
  } cases[] = {{"12", 12},  {" 12 ", 12}, {"MiniGameScriptableLevel3", 3}, {"Level5-7", 5}, {"Level8.asset", 8},
               {"abc", {}}, {"", {}},     {"Level99999999999", {}}};
  for (auto& c : cases) EXPECT_EQ(LevelDataHelper::ParseLevelNumberNullable(c.text), c.number) << c.text;
  EXPECT_FALSE(LevelDataHelper::ParseLevelNumberNullable(std::string(100'000, 'x') + "1")) << "no name is so long";
  // The nullable form answers with nothing where this one throws.
  EXPECT_THROW(LevelDataHelper::ParseLevelNumber("abc"), std::invalid_argument);
}

TEST(LevelHeader, IsPlayedOnACopy) {
  TestWorld world;
  auto header = FromJson<LevelInfo>(R"({
    "MissionEntries": { "Entries": [{ "MainType": "Normal", "SubType": "Red", "MaxAmount": 5 }] },
    "FieldPositions": { "IndexPositions": [{ "_fieldCenterPosition": [2, 3, 7] }] },
    "SpawnData": { "Datas": [{ "Entries": [{ "MaxAmount": 30 }] }] }
  })");
  auto played = header.GetFreshCopyOfLevelInfo();
  // The copy keeps x and y of the centre, but its z becomes -10 whatever the file says: 7 here.
  EXPECT_EQ(played->FieldPositions.IndexPositions[0].FieldCenterPosition(), Vector3(2, 3, -10));
  // The file doesn't name this percentage, so the copy has the default.
  EXPECT_EQ(played->MissionBallSpawnTriggerPercentage, 0.5f);
  played->MissionEntries.Entries[0].CurrentAmount = 4;
  played->SpawnData.Datas[0].Entries[0].CurrentAmount = 30;
  // Counting happens on the copy. If it reached the header, the next try would begin with goals
  // partly met and balls already spent.
  EXPECT_EQ(header.MissionEntries.Entries[0].CurrentAmount, 0);
  EXPECT_EQ(header.SpawnData.Datas[0].Entries[0].CurrentAmount, 0);
}

TEST(TerrainPath, RunsSmoothlyThroughItsPoints) {
  TestWorld world;
  auto shape = world.Load<Shape>(R"({ "Shape": {} })");
  auto path = FromJson<TerrainPath>(R"({ "Points": [[0, 0, "Corner"], [3, 0], [3, 3]] })");
  path.CopyTo(*shape);
  // A corner has no handles, so the outline may bend sharply there.
  EXPECT_EQ(shape->Points[0].out, Vector2());
  // The neighbours (0, 0) and (3, 3) lie on a diagonal, so the handle of the point between them
  // has equal x and y. Its length is 1 where both neighbours are 3 away.
  EXPECT_NEAR(shape->Points[1].out.x, shape->Points[1].out.y, 1e-5f) << "halfway between its neighbours";
  EXPECT_NEAR(shape->Points[1].out.Length(), 1, 1e-5f);
  auto before = shape->Outline();
  // Reading the path from the shape and writing it back has to give exactly the same outline, or
  // the ground would shift each time it is saved.
  TerrainPath::Of(*shape).CopyTo(*shape);
  EXPECT_EQ(shape->Outline(), before);
}

// --- a level scene
struct LevelScene : LevelFiles {
  // Only lays out the file and the scene. Nothing of the level exists until Load is called, so a
  // test can listen before that.
  void Play(std::string_view level) {
    shelf.files["ScriptableLevel1"] = level;
    world.Load(R"({
      "BallManager": {},
      "children": [{ "use": "level/balls/BallTypes" }, { "use": "level/LevelContent" }]
    })");
  }
  bool Load() { return AbstractLevelObjectLoader::FindLevelLoader()->LoadLevel(); }
};

TEST_F(LevelScene, FillsFromTheFile) {
  Play(R"({
    "simplifiedTerrains": [{ "TerrainType": "Coast", "Position": [0, -5], "PathData": { "Points": [[-5, 0], [5, 0], [0, -3]] } }],
    "DecorationSaveDatas": [{ "DecorationType": "of another game" }],
    "levelBalls": [{ "MainType": "Normal", "SubType": "Red", "Position": [1, 2], "Index": 40 },
                   { "MainType": "Bomb", "Position": [2, 9] }, { "MainType": "Disco", "SubType": "Red", "Position": [4, 9] }]
  })");
  ASSERT_TRUE(Load());
  world.Frames(2);
  // Balls are kept under the Index from the file, not under their place in the list.
  auto* ball = BallManager::Instance->BallsByIndex.Find(40);
  ASSERT_TRUE(ball);
  EXPECT_EQ((*ball)->SubType, "Red");
  EXPECT_NEAR((*ball)->object->Position().y, 2, 0.1f);
  // The file says Bomb and Disco, which are names from before. Both balls arrive under a new main
  // type and with the subtype Normal, although the disco ball was saved as Red.
  for (auto* type : {"CrossRocket", "BombBomb"})
    EXPECT_EQ(BallManager::Instance->GetBallsByMainAndSubType(type, "Normal").size(), 1u) << "its name today";
}

TEST_F(LevelScene, OfAnUnknownKindDoesNotBegin) {
  Play(R"({ "levelObjects": [{ "LevelObjType": "Volcano" }] })");
  int failed = 0;
  auto connection = ScriptableLevelLoader::LoadFailed.Always([&](int level) { failed = level; });
  EXPECT_FALSE(Load());
  EXPECT_EQ(failed, 1);
  // LoadFailed is static and outlives the test, while the listener holds a reference to the local
  // failed, so it has to be taken off by hand.
  ScriptableLevelLoader::LoadFailed.Remove(connection);
}

// The ground is a block from y -5 to 0. Ball 1 has its centre 2 below the top and is sent to the
// spawn point at y 9. The centres of the other two are above the top, at 0.6 and 0.3, so they
// stay.
TEST_F(LevelScene, GivesBackBallsThatAreStuckInTheGround) {
  Play(R"({
    "simplifiedTerrains": [{
      "PathData": { "Points": [[-5, -5, "Corner"], [5, -5, "Corner"], [5, 0, "Corner"], [-5, 0, "Corner"]] }
    }],
    "levelBalls": [
      { "MainType": "Normal", "SubType": "Red", "Position": [0, -2], "Index": 1 },
      { "MainType": "Normal", "SubType": "Red", "Position": [3, 0.6], "Index": 2 },
      { "MainType": "MissionCollect", "SubType": "Carrot", "Position": [-3, 0.3], "Index": 3 }
    ],
    "spawnPoints": [{ "Position": [0, 9] }]
  })");
  ASSERT_TRUE(Load());
  // The check needs the bounds of the ground and somewhere to send the balls, so both are set up
  // before it starts.
  SpawnPointManager::Instance->Initialize();
  TerrainChecker::Instance->InitTerrainBounds();
  TerrainChecker::Instance->StartColliderCheck();
  world.Frames(2);
  auto& balls = BallManager::Instance->BallsByIndex;
  EXPECT_GT(balls[1]->object->Position().y, 8);
  for (int lying : {2, 3}) EXPECT_LT(balls[lying]->object->Position().y, 1) << lying;
}

TEST(TerrainChecker, KnowsWhatIsInside) {
  // The outline has a notch that reaches down to (2, 1). So (2, 2) is outside although it lies
  // between the outer corners, and (2, 0.5) below the notch is inside. The points at x -1 with y 0
  // and 4 are level with corners, where a count of crossed edges easily goes wrong.
  const Vector2 outline[]{{0, 0}, {4, 0}, {4, 4}, {2, 1}, {0, 4}};
  const TerrainChecker::Ground arrow(outline);
  const struct {
    Vector2 point;
    bool isInside;
  } cases[] = {{{1, 1}, true},   {{2, 2}, false}, {{2, 0.5f}, true}, {{-1, 1}, false},
               {{-1, 4}, false}, {{5, 1}, false}, {{-1, 0}, false},  {{3.5f, 2}, true}};
  for (auto& c : cases) EXPECT_EQ(arrow.Has(c.point), c.isInside) << c.point.x << " " << c.point.y;
  // Two points enclose nothing, not even a point on the line between them.
  EXPECT_FALSE(TerrainChecker::Ground({outline, 2}).Has({2, 0}));
}
