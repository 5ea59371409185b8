/*
 * Plays levels of the older file format and checks how balls pop, join and score, when the player
 * is warned or helped, how a level ends and how its file is read. A typical test opens a board
 * with OpenOlder, adds pinned balls with Put, lets a moment pass so that they find their
 * neighbours, taps, and plays on until the effects have run out. The outcome is read from shared
 * managers such as BallManager and ScoreManager, or from the Refs that Put returned, which test
 * false once their ball is gone. The times matter: a count taken too early still sees balls that
 * are about to go.
 */
#include "OlderLevel.h"
#include "engine/data/Bound.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/BallNormal.h"
#include "level/balls/IDestroyLayered.h"
#include "level/core/GameLoopBuilder.h"
#include "level/core/InGameEvents.h"
#include "level/core/ScoreManager.h"
#include "level/core/TickBase.h"
#include "level/files/LevelDataHelper.h"
#include "level/goals/BallMissionColorCollect.h"
#include "level/goals/GoalIcons.h"
#include "level/goals/GoalTurn.h"
#include "level/goals/MissionsManager.h"
#include "older/SpecialBallManager.h"

// The icon read before the tap has to announce the same special ball that is found after it, for
// groups of 4, 5, 8 and 13.
TEST_F(OlderLevel, LeavesAStrongerBallForALargerGroup) {
  const struct {
    int balls;
    NormalBallIconType icon;
    const char* left;
  } cases[] = {{4, NormalBallIconType::Normal, nullptr},
               {5, NormalBallIconType::Rocket, "Rocket"},
               {8, NormalBallIconType::Bomb, "Bomb"},
               {13, NormalBallIconType::Disco, "Disco"}};
  OpenOlder("Blue 4 4");
  for (auto& c : cases) {
    // Rows of five in which each ball lies a fifth lower than the one before: ball 0 at (-3, 0),
    // ball 4 at (1, -0.8), ball 5 at (-3, -1). The group hangs together, and its first ball is
    // where the taps go.
    for (int i = 0; i < c.balls; ++i) Put("Normal", "Red", float(i % 5) - 3, -float(i) / 5);
    world.Play(1);
    auto ball = BallManager::Instance->GetBallsByMainAndSubType("Normal", "Red").front();
    EXPECT_EQ(ball->Get<BallNormal>()->CurrentIconType, c.icon);
    int moves = Moves();
    Tap(-3, 0);
    world.Play(0.25f);
    Tap(-3, 0);  // a double tap is for the group
    world.Play(1);
    EXPECT_EQ(Moves(), moves - 1);
    // Just the blue ball of the opening board may remain. Leftovers would spoil the counts of the
    // next cases, so the test stops here.
    ASSERT_EQ(Count("Normal"), 1);
    if (!c.left) continue;
    ASSERT_EQ(Count(c.left), 1) << c.balls;
    auto left = BallManager::Instance->GetBallByMainTypeAsList(c.left).front();
    // The std::string makes == compare text; between two char pointers it would compare addresses.
    // A disco ball has the colour of its group as sub type.
    EXPECT_EQ(left->SubType, c.left == std::string("Disco") ? "Red" : "Normal");
    EXPECT_EQ(left->object->LocalScale().x, 1);
    // What this group left is pinned nowhere in the plan of the next case, so it is cleared before
    // another group is laid.
    left->Destroy();
    world.Frames(2);
  }
  int moves = Moves();
  Tap(4, 4);
  world.Play(1);
  EXPECT_EQ(Moves(), moves) << "it is alone";
  EXPECT_EQ(Count("Normal"), 1);
}

// Tapping the rocket at 0 or the bomb at 1 must come to the same: both go, for one move and one
// score. The five seconds before the tap show that lying side by side sets nothing off.
TEST_F(OlderLevel, JoinsSpecialBallsOnlyWhenOneIsTapped) {
  for (float tapped : {0, 1}) {
    OpenOlder("Red -4 1, Blue 3 1, Green 0.5 4, Yellow 0 -7, Purple -3 0");
    Put("Rocket", "Normal", 0, 0);
    Put("Bomb", "Normal", 1, 0);
    world.Play(5);
    EXPECT_EQ(Count("Rocket") + Count("Bomb"), 2);
    int score = ScoreManager::Instance->GameScore();
    Tap(tapped, 0);
    world.Play(1.3f);
    EXPECT_EQ(Moves(), 19);
    EXPECT_EQ(Count("Rocket") + Count("Bomb"), 0);
    // Yellow lies seven balls below the pair and purple in its row, so these two stay. Red, blue
    // and green go, which makes the three single scores in the sum below.
    EXPECT_EQ(Count("Normal"), 2) << "what lies beyond five balls, and in the row of the two";
    auto& worth = EditorClassInitializer::Instance->Scores();
    EXPECT_EQ(ScoreManager::Instance->GameScore() - score,
              (worth.rocket + worth.bomb) * worth.bombRocketCoef + 3 * worth.singleScore);
  }
}

// A special ball there doesn't keep one in the rockets' way from going off.
TEST_F(OlderLevel, SendsRocketsOfAPairPastWhatTouchesThem) {
  // The bomb at (4, 1) lies in the same row as the red ball at (0, 1), yet the far one has to go
  // while the near one stays.
  OpenOlder("");
  Put("Rocket", "Normal", 0, 0);
  Put("Bomb", "Normal", 1, 0);
  auto beside = Put("Normal", "Red", 0, 1), touching = Put("Rocket", "Normal", 0, -1),
       inTheirWay = Put("Bomb", "Normal", 4, 1);
  world.Play(0.3f);
  Tap(0, 0);
  world.Play(3);
  EXPECT_TRUE(beside && touching);
  EXPECT_FALSE(inTheirWay);
}

// Balls fall through the rope with flags; a chain is a fence.
TEST_F(OlderLevel, JoinsAcrossWhatBallsPass) {
  // Put scales places by 1.08, so the centres of a pair are at x 0 and 1.08, and both lines at
  // 0.54 run midway between them. The rope spans y -2 to 2 and parts the pair at height 0; the
  // chain spans -4 to -7 and parts the pair at height -5, which is y -5.4.
  OpenOlder("", "",
            R"(, "levelObjects": [
                 { "LevelObjType": "LineCollectLine", "LevelObjName": "Rope",
                   "AdditionalData": "{ \"Spline\": [{ \"position\": [0.54, -2] }, { \"position\": [0.54, 2] }] }" },
                 { "LevelObjType": "Chain", "LevelObjName": "Chain_1",
                   "AdditionalData": "{ \"ChainFirstPosition\": { \"x\": 0.54, \"y\": -4 }, \"ChainLastPosition\": { \"x\": 0.54, \"y\": -7 } }" }])");
  for (auto [height, joins] : {std::pair(0, true), std::pair(-5, false)}) {
    auto rocket = Put("Rocket", "Normal", 0, float(height)), bomb = Put("Bomb", "Normal", 1, float(height));
    world.Play(0.3f);
    // Both pairs count as neighbours. The fence makes a difference only when a partner to join
    // with is chosen.
    EXPECT_TRUE(rocket->Neighboors.Has(bomb->Index));
    EXPECT_EQ(bool(SpecialBallManager::Instance->GetMostImportantNeighbor(*rocket)), joins) << height;
  }
}

TEST_F(OlderLevel, HasSpecialBallsOfAnotherReach) {
  const struct {
    const char* type;
    int reach, score;
  } cases[] = {{"Rocket", 5, 150}, {"CrossRocket", 5, 150}, {"Bomb", 2, 170}};
  for (auto& c : cases) {
    OpenOlder("");
    // Colours alternate so that no group forms and the special ball alone decides what goes. Ball
    // i lies i places from it: a reach of 5 takes balls 1 to 5 and leaves 2, a reach of 2 leaves
    // 5.
    for (int i = 1; i <= 7; ++i) Put("Normal", i % 2 ? "Red" : "Blue", float(i) - 4, 0);
    Put(c.type, "Normal", -4, 0);
    world.Play(0.2f);
    Tap(-4, 0);
    world.Play(3);
    EXPECT_EQ(Count("Normal"), 7 - c.reach) << c.type;
    EXPECT_EQ(ScoreManager::Instance->GameScore(), c.score) << c.type;
  }
  OpenOlder("");
  // All are red but lie about one and a half balls apart, so they don't touch. The disco ball
  // takes 15 of the 20, which leaves the 5 expected below.
  for (int i = 0; i < 20; ++i) Put("Normal", "Red", float(i % 5) * 1.5f - 3, float(i) / 5 * 1.5f - 3);
  Put("Disco", "Red", -4, -4);
  Put("Ice", "Ice", -2.2f, -3.3f);
  Tap(-4, -4);
  world.Play(8);
  EXPECT_EQ(Count("Normal"), 5);
  EXPECT_EQ(Count("Ice"), 0) << "it touched one of them";
}

// TNT isn't one of them.
TEST_F(OlderLevel, SetsOffTheNearestSpecialBallAndAllTnt) {
  for (auto* type : {"Rocket", "CrossRocket"}) {
    OpenOlder("");
    // At 1.3 balls the bomb is nearer to the tapped ball than the rocket at 2, so the bomb is the
    // one to be set off. The TNT at 4 is farther than both and has to go all the same.
    auto near = Put("Bomb", "Normal", 1.3f, 0), far = Put("Rocket", "Normal", -2, 0);
    auto left = Put("TNT", "Normal", -4, 0), right = Put("TNT", "Normal", 4, 0);
    Put(type, "Normal", 0, 0);
    world.Play(0.3f);
    Tap(0, 0);
    // Stops in the frame in which both TNT are marked, or after 60 frames, so that the far rocket
    // is judged at that moment and not after later blasts.
    for (int i = 0; i < 60 && !(left->isDestroyed && right->isDestroyed); ++i) world.Frames();
    EXPECT_TRUE(left->isDestroyed && right->isDestroyed) << type;
    // The bomb may be gone altogether by now or merely marked, so the Ref is tested before the
    // mark is read.
    EXPECT_TRUE(!near || near->isDestroyed) << type;
    EXPECT_FALSE(far->isDestroyed) << type;
  }
}

// Each is tapped beside a disco ball whose colour has two balls.
TEST_F(OlderLevel, MakesOtherRocketsOfOtherBalls) {
  // The green balls at (-4, -4) and (2, 1) become the rockets. With the plain partner, (-1, -4)
  // goes in the row of the first and (2, 4) in the column of the second, while (-4, -1) and (4, 1)
  // lie across their flight. Cross rockets fly both ways but less far: a ball two places away
  // goes, one four places away stays.
  const struct {
    const char* partner;
    std::vector<Vector2> popped, left;
  } cases[] = {{"Rocket", {{-1, -4}, {2, 4}}, {{-4, -1}, {4, 1}}},  // one flies level, the next upright
               {"CrossRocket", {{-2, -4}, {2, 3}, {4, 1}}, {{0, -4}, {2, 5}}}};
  for (auto& c : cases) {
    OpenOlder("");
    Put("Disco", "Green", -4, 6);
    Put(c.partner, "Normal", -3, 6);
    Put("Normal", "Green", -4, -4);
    Put("Normal", "Green", 2, 1);
    std::vector<Ref<BallBase>> popped, left;
    for (auto place : c.popped) popped.push_back(Put("Normal", "Red", place.x, place.y));
    for (auto place : c.left) left.push_back(Put("Normal", "Blue", place.x, place.y));
    world.Play(0.3f);
    Tap(-3, 6);
    world.Play(7);
    // count_if returns a signed number, so it is compared with ssize and not with the unsigned
    // size().
    EXPECT_EQ(std::ranges::count_if(popped, [](auto& ball) { return !ball; }), std::ssize(popped)) << c.partner;
    EXPECT_EQ(std::ranges::count_if(left, [](auto& ball) { return bool(ball); }), std::ssize(left)) << c.partner;
  }
}

TEST_F(OlderLevel, HitsAnObstacleOnceForEachBallThatTouchesIt) {
  OpenOlder("Red 0 0, Red 1 0, Red 2 0");
  // Lies about one ball from both the first and the second red ball, so one pop takes two of its
  // three layers and leaves 1.
  auto rock = Put("Rock", "Rock", 0.5f, 0.87f);
  rock->Get<IDestroyLayered>()->SetDestroyAmount(3);
  // Only the last red ball touches it, and that single touch leaves the ice on.
  auto iced = Put("Normal", "Blue", 3, 0);
  iced->Get<BallNormal>()->AddIce();
  auto honeyed = Put("Normal", "Green", 0, -1);
  honeyed->Get<BallNormal>()->SetHoney();
  auto mushroom = Put("MissionFragileCollect", "Mushroom", -1, 0);
  auto butterfly = Put("MissionOpenCloseCollect", "Butterfly_Red", -0.5f, 0.87f);
  auto chest = Put("Chest", "Normal", 2.5f, 0.87f);
  auto ground = Put("MissionUnderCollect", "GrassBlue", 2, 0);
  auto carrot = Put("MissionCollect", "Carrot", 2, -1);
  auto ofItsColour = Put("MissionColoredCollect", "AppleRed", 1, -1);
  // Touches the second and third red ball but is blue, so neither counts: it keeps its 2 hits,
  // while the red apple below the row goes down to 1.
  auto ofAnother = Put("MissionColoredCollect", "AppleBlue", 1.5f, 0.87f);
  // Replaces the Pink goal that OpenOlder writes, so that the honey and the ground each have a
  // goal to count for. It has to happen before the tap.
  MissionsManager::Instance->MissionEntries->Entries = {
      {.MainType = "InfectedBallSource", .SubType = "Honey", .MaxAmount = 9},
      {.MainType = "MissionUnderCollect", .SubType = "", .MaxAmount = 9}};
  world.Play(0.3f);
  Tap(0, 0);
  world.Play(0.5f);
  ASSERT_TRUE(rock && iced && honeyed && chest);
  EXPECT_FALSE(carrot || mushroom || butterfly || ground);
  for (auto& goal : MissionsManager::Instance->MissionEntries->Entries)
    EXPECT_EQ(goal.CurrentAmount, 1) << goal.MainType;
  // The type of `plant` is open in a generic lambda, so `template` is needed for the compiler to
  // read the `<` after Get as a template argument and not as less-than.
  auto hitsLeft = [](auto& plant) {
    return plant->template Get<BallMissionColorCollect>()->MissionColorCollectData.AmountToDestroy;
  };
  EXPECT_EQ(hitsLeft(ofItsColour), 1);
  EXPECT_FALSE(ofItsColour->isPinned) << "its soil is gone";
  EXPECT_EQ(hitsLeft(ofAnother), 2);
  EXPECT_EQ(rock->Get<IDestroyLayered>()->GetDestroyAmount(), 1);
  EXPECT_TRUE(iced->Get<BallNormal>()->IsHasIce());
  EXPECT_FALSE(honeyed->Get<BallNormal>()->IsHasHoney());
}

// So does any pop. In the move that breaks a hive no other honey spreads.
TEST_F(OlderLevel, ClearsTheGroundAroundAHive) {
  OpenOlder("Blue 4 4, Green 4 -4");
  auto hive = Put("InfectedBallSource", "Honey", 1, 0);
  // One lies 1.2 balls above the hive and is cleared with it, the other lies 2.2 above and stays.
  // The third piece of ground, at (-3, -1), is far from the hive and depends on the red ball above
  // it.
  auto near = Put("MissionUnderCollect", "GrassBlue", 1, 1.2f), far = Put("MissionUnderCollect", "GrassBlue", 1, 2.2f);
  Put("Normal", "Red", -3, 0);
  auto belowRed = Put("MissionUnderCollect", "GrassBlue", -3, -1);  // the rocket passes it
  Put("Rocket", "Normal", -1, 0);
  world.Play(0.3f);
  Tap(-1, 0);
  world.Play(0.5f);
  EXPECT_FALSE(hive || near || belowRed);
  EXPECT_TRUE(far);
  EXPECT_TRUE(GameLooperManager::Instance->LooperData.isAnyInfectedExploded);
}

TEST_F(OlderLevel, ShowsThePinsOfFruit) {
  OpenOlder("");
  // Put pins both balls, so the kind of ball decides whether a pin is shown, not whether it is
  // pinned.
  auto carrot = Put("MissionCollect", "Carrot", 0, 0), red = Put("Normal", "Red", 2, 0);
  world.Frames();
  EXPECT_TRUE(carrot->object->Child("Pin")->IsActive());
  EXPECT_FALSE(red->object->Child("Pin")->IsActive());
}

TEST_F(OlderLevel, WarnsAgainWhoHasPlayedOn) {
  OpenOlder("");
  auto warn = Scenes::Find("Warn")->Get<TickBase>();
  auto play = GameRelevantDatas::Instance;
  int warnings = 0;
  play->OnLast5Moves.Add(play.Get(), [&] { ++warnings; });
  // The first warning comes at 5 moves and isn't repeated at 4. Once the moves have been down to
  // 0, having 5 again stays silent and the next warning comes at 3; after another 0 it comes at 3
  // once more.
  for (auto [moves, expected] : {std::pair(6, 0), {5, 1}, {4, 1}, {0, 1}, {5, 1}, {3, 2}, {2, 2}, {0, 2}, {3, 3}}) {
    play->MoveAmount = moves;
    // Runs one tick by hand after each change, so that a new warning belongs to exactly that
    // number of moves.
    warn->Run(warn->Tick());
    EXPECT_EQ(warnings, expected) << moves << " moves left";
  }
}

// A hollow with its floor at y -0.6 from x -2 to 3 and sides that rise to 4, which keeps two
// unpinned balls together.
static constexpr const char* pit = R"(, "simplifiedTerrains": [{ "TerrainType": "Farm", "PathData": { "Points":
      [[-3, 4, "Corner"], [-2, -0.6, "Corner"], [3, -0.6, "Corner"], [4, 4, "Corner"], [4, -3, "Corner"], [-3, -3, "Corner"]] } }])";

TEST_F(OlderLevel, HelpsWhenNothingCanBePopped) {
  OpenOlder("Red 0 0, Blue 1 0", "", pit);
  // Starts at the half second that OpenOlder has already played. The limit of 20 ends the loop if
  // no bomb ever comes.
  float seconds = 0.5f;
  for (; Count("Bomb") == 0 && seconds < 20; seconds += 0.1f) world.Play(0.1f);
  EXPECT_NEAR(seconds, 7.2f, 0.4f);
  // The bomb doesn't act at once: both balls are still there 0.8 seconds after it was seen and
  // gone a second later. This help costs no move.
  world.Play(0.8f);
  EXPECT_EQ(Count("Normal"), 2);
  world.Play(1);
  EXPECT_EQ(Count("Normal"), 0);
  EXPECT_EQ(Count("Bomb"), 0);
  EXPECT_EQ(Moves(), 20);
}

TEST_F(OlderLevel, HelpsNobodyWhoCanPopSomethingInAMoment) {
  OpenOlder("Red 0 0, Blue 1 0", "", pit);
  auto ball = BallManager::Instance->GetBallsByMainAndSubType("Normal", "Red")[0];
  for (int i = 0; i < 200; ++i) {
    // The ball is blue in three steps of four and then matches its neighbour. A tenth of a second
    // without a pair is far shorter than the wait of about 7 seconds, and 200 steps make 20
    // seconds, so waits that were added up would bring a bomb.
    ball->ChangeToType(i % 4 == 0 ? "Red" : "Blue");
    world.Play(0.1f);
  }
  EXPECT_EQ(Count("Bomb"), 0);
}

// Coins, stars, crowns and all else that an end brings.
TEST_F(OlderLevel, EndsByAllStepsOfTodaysLevels) {
  OpenOlder("");
  // The level's own builder is looked up before the second one is created, so the search can't
  // return the new one.
  auto older = Scenes::Find<GameLoopBuilder>(), todays = Template("level/steps/Default").Create<GameLoopBuilder>();
  for (auto build : {&GameLoopBuilder::BuildWinActions, &GameLoopBuilder::BuildLoseActions}) {
    GameLoopBuilder::Steps list, wanted;
    (older.Get()->*build)(list);
    (todays.Get()->*build)(wanted);
    // Compares in one direction: a step that is absent or doubled in the older list fails, while
    // extra steps of its own pass.
    for (auto& step : wanted)
      EXPECT_EQ(std::ranges::count(list, step->DebugInfo(), [](auto& each) { return each->DebugInfo(); }), 1)
          << step->DebugInfo();
  }
}

// --- files
TEST_F(OlderLevel, TakesItsHeaderFromItsRecord) {
  OpenOlder("", R"(, "hardLevel": true, "revisionNumber": 7, "star2": 55)",
            R"(, "levelBalls": [{ "MainType": "Bomb", "SubType": "Normal", "isPinned": true }])");
  auto file = LevelDataHelper::LoadScriptableLevel(1);
  // These values were written under classicLevel but are read from levelInfo, where the loader has
  // to put them.
  EXPECT_TRUE(file->IsHardLevel());
  EXPECT_EQ(file->levelInfo.RevisionNumber, 7);
  EXPECT_EQ(file->levelInfo.StarScore2, 55);
  EXPECT_EQ(file->levelInfo.MissionEntries.Entries[0].SubType, "Pink");
  EXPECT_EQ(Count("Bomb"), 1) << "it keeps its name here";

  // Names change on loading: UnderCollect gains the prefix Mission, Chest doesn't, and Collect
  // with a Reaping_ name becomes a HarvestBasket with the rest of that name as sub type.
  const struct {
    const char *goal, *mainType, *subType;
  } goals[] = {{R"("specialBallTypeList": [{ "specialBallType": "Disco", "DiscoBallType": "Red")", "Disco", ""},
               {R"("obstacleTypeList": [{ "obstacleType": "ColorConvert")", "ColorConvert", ""},
               {R"("missionBallTypeList": [{ "missionBallType": "UnderCollect", "colorEnum": "Blue")",
                "MissionUnderCollect", ""},
               {R"("missionBallTypeList": [{ "missionBallType": "Chest")", "Chest", "Normal"},
               {R"("missionBallTypeList": [{ "missionBallType": "Collect", "collectEnum": "Reaping_Flower_Water")",
                "HarvestBasket", "Flower_Water"}};
  int level = 10;
  for (auto& [goal, mainType, subType] : goals) {
    // Each goal text breaks off inside its object; the amount and the closing brackets are added
    // here. The files get the numbers 11 to 15, so no two goals share one.
    shelf.files[Format("ScriptableLevel{0}", ++level)] =
        Format(R"({ "classicLevel": { "collectibleInfo": { {0}, "amount": 3 }] } } })", goal);
    auto loaded = LevelDataHelper::LoadScriptableLevel(level);
    ASSERT_TRUE(loaded) << goal;
    auto& read = loaded->levelInfo.MissionEntries.Entries[0];
    EXPECT_EQ(read.MainType + " " + read.SubType, Format("{0} {1}", mainType, subType));
    EXPECT_TRUE(GoalIconOf(read.MainType, read.SubType)) << goal;
  }
  // Such a level is refused as a whole. Two billion still fits a 32-bit int, so the count in the
  // first text gets past a mere overflow check; the other two have a goal that doesn't say what to
  // collect.
  for (auto* fault : {R"("normalBallSpawnInfo": [{ "BallSpawnCount": 2000000000, "normalBallTypeList": [{}] }])",
                      R"("collectibleInfo": { "missionBallTypeList": [{ "amount": 3 }] })",
                      R"("collectibleInfo": { "normalBallTypeList": [{}] })"}) {
    shelf.files["ScriptableLevel9"] = Format(R"({ "classicLevel": { {0} } })", fault);
    EXPECT_FALSE(LevelDataHelper::LoadScriptableLevel(9)) << fault;
  }
}

// --- goals on their way
TEST_F(OlderLevel, LetsGoalsHurryWhenThereAreMany) {
  OpenOlder("");
  MissionEntry goal{.MainType = "MissionCollect", .SubType = "Tomato"};
  std::vector<std::shared_ptr<GoalTurn>> turns;
  // The first four turns wait 0.06 seconds longer each, the fifth only 0.03 longer. The turns are
  // kept in the vector because a turn that nobody holds no longer delays the next, as the last
  // check shows.
  for (float delay : {0.06f, 0.12f, 0.18f, 0.24f, 0.27f}) {
    turns.push_back(GoalTurn::Of.Ask(0, goal));
    EXPECT_FLOAT_EQ(turns.back()->delay, delay);
    EXPECT_EQ(turns.back()->speed, 0);
  }
  // With the newest turn no longer waiting, the next one asked for gets a speed of its own instead
  // of 0.
  turns.back()->isWaiting = false;
  EXPECT_EQ(GoalTurn::Of.Ask(0, goal)->speed, 0.5f);
  EXPECT_EQ(turns[0]->landing, std::vector{GameAudioNames::CollectObjectTomatoExplosionSound});
  turns.clear();
  EXPECT_FLOAT_EQ(GoalTurn::Of.Ask(0, goal)->delay, 0.06f) << "they have landed";
}

// --- special balls
TEST_F(OlderLevel, GivesADiscoBallWithoutColourOneThatIsInPlay) {
  // Yellow is the only colour on the board, so the choice has a single possible result.
  OpenOlder("Yellow 0 0, Yellow 1 0");
  auto disco = Put("Disco", "Blank", 3, 3);
  world.Frames(2);
  EXPECT_EQ(disco->SubType, "Yellow");
}

TEST_F(OlderLevel, LearnsFromTheServerWhatGroupsLeave) {
  // With the server's list, 7 balls reach the entry for 6 and leave a bomb. Broken text falls back
  // on the built-in steps, where 7 lies between the rocket's 5 and the bomb's 8. At level 4 the
  // same readable list isn't followed, so 7 balls leave a rocket again.
  const struct {
    int lastOpenedLevel;
    const char* conditions;
    int balls;
    const char* left;
  } cases[] = {
      {20, R"({ "Conditions": [{ "Amount": 6, "SpecialBallType": 2 }, { "Amount": 4, "SpecialBallType": 1 }, {}] })", 7,
       "Bomb"},
      {20, R"({ "Conditions": [{ "Amount": 6, "SpecialBallType": 2 }, { "Amount": 4, "SpecialBallType": 1 }, {}] })", 3,
       ""},
      {20, "{ broken", 7, "Rocket"},
      {20, R"({ "Conditions": [{ "Amount": 2, "SpecialBallType": 2 }] })", 4, ""},
      {4, R"({ "Conditions": [{ "Amount": 6, "SpecialBallType": 2 }, { "Amount": 4, "SpecialBallType": 1 }, {}] })", 7,
       "Rocket"},
      {4, "", 13, "Bomb"},
      {2, "", 13, ""}};
  for (auto& c : cases) {
    // Replaces the 20 set by the fixture's constructor. Like the config below, it is written
    // before OpenOlder so that the level starts with it.
    StaticPlayerPref::SetLastOpenedLevel(c.lastOpenedLevel);
    OrderedMap<std::string, std::string> values;
    if (*c.conditions) values["SpecialBallConditions"] = c.conditions;
    WriteMember("LocalRemoteConfig.Active", ToJson(values));
    OpenOlder("");
    auto* leaves = GameRelevantDatas::Instance->FindCondition("Normal", "Red", c.balls);
    EXPECT_EQ(leaves ? leaves->MainTypeToSpawn : "", c.left) << c.conditions << c.lastOpenedLevel;
  }
}

// What events hear of special balls.
static std::string& ListenToMadeBalls() {
  static std::string made;  // some come to an end after the test
  made.clear();
  // A static is used by the lambda without being captured, so a ball that reports after this
  // function has returned still finds the string.
  InGameEvents::Happened.Add(BallManager::Instance.Get(), [&](std::string type, Vector2) {
    if (type == "Rocket" || type == "Bomb" || type.starts_with("Disco")) made += type + " ";
  });
  return made;
}

TEST_F(OlderLevel, TellsEventsWhatIsMade) {
  OpenOlder("");
  auto& made = ListenToMadeBalls();
  for (int i = 0; i < 8; ++i) Put("Normal", "Red", float(i % 5) - 3, -float(i) / 5);
  world.Play(0.3f);
  Tap(-3, 0);
  world.Play(0.5f);
  // The cross rocket must not be heard as a Rocket, so it adds nothing to the list. The Bomb in
  // front comes from the group of eight.
  for (auto* mainType : {"CrossRocket", "Rocket"}) Put(mainType, "Normal", 3, 3);
  Put("Disco", "Blue", -3, 3);
  world.Frames(2);
  EXPECT_EQ(made, "Bomb Rocket Disco ");
}

// To loose balls only. The player's own don't count for events.
TEST_F(OlderLevel, BringsACrossRocketForTheThirdCrown) {
  OpenOlder("Red 0 0, Red 0 2, Blue 3 0");
  EXPECT_EQ(State(), GameState::Play);
  auto iced = Put("Normal", "Red", 3, 3), honeyed = Put("Normal", "Red", 3, 5), loose = Put("Normal", "Green", -3, 0);
  iced->Get<BallNormal>()->AddIce();
  honeyed->Get<BallNormal>()->SetHoney();
  loose->Hold(BallHold::Lock);
  // Put has pinned all three. Unpinned, they differ by ice and honey, and the green one is kept in
  // place by its lock.
  for (auto& ball : {iced, honeyed, loose}) ball->UnPin();
  auto& made = ListenToMadeBalls();
  GameRelevantDatas::Instance->PreviousCrown = 3;
  auto step = Scenes::Find("Bring special balls")->Get<TickBase>();
  step->Run(step->Tick());
  world.Play(1.9f);
  EXPECT_EQ(Count("Rocket") + Count("Bomb") + Count("CrossRocket"), 0);
  world.Play(1);
  // One digit for each kind, so 111 means exactly one of each, and a wrong number shows which kind
  // is off.
  EXPECT_EQ(Count("Rocket") * 100 + Count("Bomb") * 10 + Count("CrossRocket"), 111);
  EXPECT_EQ(Count("Disco"), 0);
  EXPECT_EQ(made, "");
  // The green ball at -3 has its centre at x -3.24, inside the range from -5.2 to -1.2. The iced
  // and honeyed balls at 3.24 and the opening reds at 0 are outside it.
  for (auto* mainType : {"Rocket", "Bomb", "CrossRocket"})
    EXPECT_NEAR(BallManager::Instance->GetBallByMainTypeAsList(mainType)[0]->object->Position().x, -3.2f, 2)
        << mainType;
}
