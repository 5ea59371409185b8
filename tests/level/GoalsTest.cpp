/*
 * Follows a goal from the popped ball to the win. A pop raises the goal's count at once and sends
 * a picture to the bar; the number there changes when the picture lands, and the win waits for the
 * last landing. The fixture builds a stage with two cameras, a few ball types with icons and a bar
 * with two places, then loads the managers on top. Begin hands over the goals, and Shown reads
 * what the player would see. The first test tries the counting of a single goal without a world.
 */
#include "app/audio/AudioManager.h"
#include "engine/DateTime.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "level/core/GameStateManager.h"
#include "level/core/SpawnPoint.h"
#include "level/goals/MissionsManager.h"
#include "level/goals/MissionsUIManager.h"

TEST(Goal, LetsNoMoreComeThanItNeeds) {
  // Seven of ten are collected. Balls 1 and 2 make nine, so one more may come; the third call is
  // refused because "carrot" differs in case.
  MissionEntry goal{"MissionCollect", "Carrot", 7, 10};
  for (int ball : {1, 2}) EXPECT_TRUE(goal.TryIncreaseCurrentlyInGame("MissionCollect", "Carrot", ball));
  EXPECT_FALSE(goal.TryIncreaseCurrentlyInGame("MissionCollect", "carrot", 3));
  EXPECT_TRUE(goal.CanSpawnMore());
  // Ball 2 is counted a second time, which makes 7 + 3 = 10 and leaves no room.
  goal.TryIncreaseCurrentlyInGame("MissionCollect", "Carrot", 2);
  EXPECT_FALSE(goal.CanSpawnMore());
  EXPECT_FALSE(goal.TryDecreaseCurrentlyInGame("MissionCollect", "Carrot", 9)) << "it has added none";
  EXPECT_TRUE(goal.TryDecreaseCurrentlyInGame("MissionCollect", "Carrot", 1));
  // Ball 1 has been taken back already, so a second time does nothing and two stay in the game.
  EXPECT_FALSE(goal.TryDecreaseCurrentlyInGame("MissionCollect", "Carrot", 1));
  EXPECT_EQ(goal.CurrentlyInGame, 2);
  // Five more on top of seven would be twelve; the count stops at the ten that are needed.
  for (int popped = 0; popped < 5; ++popped) goal.CheckMissionAndIncreaseIfMatch("MissionCollect", "Carrot");
  EXPECT_EQ(goal.CurrentAmount, 10);
}

struct Goals : testing::Test {
  TestWorld world;
  Ref<MissionsManager> goals;

  Goals() {
    // Defined before the stage, which names it as the picture to send. The tests find it in the
    // scene as "Flying".
    world.Define("test/Icon", R"({ "use": "app/effects/GoalFlight", "name": "Flying" })");
    world.Load(R"({ "name": "Stage",
      "PrefabReferencesManager": { "GamePlayInOutPrefab": "test/Icon" },
      "children": [
        { "name": "World", "Camera": {} }, { "name": "Interface", "Camera": {} },
        { "name": "Exchange", "UIAndWorldCameraPosExchanger": { "MainCamera": "../World", "UICamera": "../Interface" } },
        { "name": "Types",
          "BallTypesDataManager": { "BallSubTypeDataByMainType": { "Normal": {}, "MissionLineCollect": {} } },
          "children": [{ "name": "Normal", "children": [
            { "name": "Red", "NormalBallInfoSO": { "MissionIcon": "ball_red" } },
            { "name": "Blue", "NormalBallInfoSO": { "MissionIcon": "ball_blue" } }] },
            { "name": "MissionLineCollect", "children": [
              { "name": "BabyBear", "NormalBallInfoSO": { "MissionIcon": "char_baby_bear" } }] }] },
        { "name": "Bar", "GoalObjectsReferencer": { "MissionUIObjects": [
            { "Object": "1", "Image": "1/Icon", "Text": "1/Count", "TickObj": "1/Tick" },
            { "Object": "2", "Image": "2/Icon", "Text": "2/Count", "TickObj": "2/Tick" }] },
          "children": [
            { "name": "1", "children": [
              { "name": "Icon", "at": [2, 8], "Picture": {} }, { "name": "Count", "Label": {} }, { "name": "Tick" }] },
            { "name": "2", "children": [
              { "name": "Icon", "at": [4, 8], "Picture": {} }, { "name": "Count", "Label": {} }, { "name": "Tick" }] }] }
      ] })");
    // Loaded after the stage, so the bar, the cameras and the ball types are there when the
    // managers start.
    goals = world.Load<MissionsManager>(
        R"({ "GameStateManager": {}, "GameLooperManager": {}, "MissionsUIManager": {}, "MissionsManager": {} })");
  }
  void Begin(std::vector<MissionEntry> entries) {
    auto level = std::make_shared<LevelInfo>();
    level->MissionEntries.Entries = std::move(entries);
    goals->OnLevelDataLoaded(level);
    // Two frames give the bar time to show the new goals.
    world.Frames(2);
  }
  // Gives "" for a place that is hidden, "done" for one with its tick, and otherwise the number
  // still to be collected.
  std::string Shown(const char* place) {
    auto bar = Scenes::Find("Bar");
    if (!bar->Child(place)->IsActive()) return "";
    if (bar->Child(place)->Child("Tick")->IsActive()) return "done";
    return bar->Child(place)->Child("Count")->Get<Label>()->Text;
  }
  GameState State() { return GameStateManager::Instance->CurrentGameState; }
};

TEST_F(Goals, CountWhenTheirPictureHasLanded) {
  Begin({{"Normal", "Red", 0, 2}});
  EXPECT_EQ(Shown("1") + Shown("2"), "2");
  // No goal asks for blue, so no picture may set off.
  goals->TryIncreaseToMissions("Normal", "Blue", {});
  EXPECT_FALSE(Scenes::Find("Flying"));
  goals->TryIncreaseToMissions("Normal", "Red", {0, -5});
  EXPECT_LT(Distance(Scenes::Find("Flying")->Position(), {0, -5}), 0.1f) << "it begins where the ball was";
  // The goal has counted already while the bar still says 2. Code that needs the true amount has
  // to ask the goal and not the label.
  EXPECT_EQ(goals->MissionEntries->Entries[0].CurrentAmount, 1);
  world.Frames(5);
  EXPECT_TRUE(Scenes::Find("Flying"));
  EXPECT_EQ(Shown("1"), "2");
  world.Play(1);
  EXPECT_FALSE(Scenes::Find("Flying"));
  EXPECT_EQ(Shown("1"), "1");
}

TEST_F(Goals, CountDownOneByOneAndWinWithTheLast) {
  Begin({{"Normal", "Red", 0, 3}});
  // Four balls for a goal of three: the one too many must not show as a further number.
  for (int ball = 0; ball < 4; ++ball) goals->TryIncreaseToMissions("Normal", "Red", {});  // in the same moment
  std::string shown;
  // A number is added when it differs from the last one, so "321" means that none was skipped. The
  // tick comes together with the win, which ends the loop before "done" could be added.
  for (int frame = 0; State() != GameState::Win && frame < 100; ++frame, world.Frames())
    if (auto now = Shown("1"); !shown.ends_with(now)) shown += now;
  EXPECT_EQ(shown, "321");
  EXPECT_EQ(Shown("1"), "done");
}

TEST_F(Goals, ShowOnlyTheLastOfSeveralAnimalsLarge) {
  Begin({{"MissionLineCollect", "BabyBear", 0, 4}});
  for (int i = 0; i < 4; ++i) goals->TryIncreaseToMissions("MissionLineCollect", "BabyBear", {0, -5});
  // Holds objects and not sightings, so a picture that is large for many frames counts once.
  std::set<Object*> large;
  for (int frame = 0; frame < 60; ++frame, world.Frames())
    for (auto& picture : Scenes::FindAll<Picture>())
      if (picture->object->Name == "Flying" && picture->object->LocalScale().x > 1.4f)
        large.insert(picture->object.Get());
  EXPECT_EQ(large.size(), 1);
}

TEST_F(Goals, EndWithAnyOfThreeSoundsForTheLastAnimal) {
  using enum GameAudioNames;
  std::set<GameAudioNames> heard;
  for (int second = 0; second < 12; ++second) {
    // Another second in each round gives the choice of sound something different to go by; over
    // the twelve rounds each of the three has to be heard.
    DeviceClock::Set(DateTime::FromUnixSeconds(second));
    Begin({{"MissionLineCollect", "BabyBear", 0, 1}});
    goals->TryIncreaseToMissions("MissionLineCollect", "BabyBear", {0, -5});
    world.Frames();
    for (auto sound : {LineCollectInOutAnimation, LineCollectInOutAnimation_2, LineCollectInOutAnimation_3})
      if (AudioManager::Instance->IsPlaying(sound)) heard.insert(sound);
    // The picture lands and the sound ends before the next round begins, so it isn't heard twice.
    world.Play(3);
  }
  EXPECT_EQ(heard.size(), 3);
}

TEST_F(Goals, LeaveTheTopBarInSightWhenTheyPopBehindIt) {
  world.Load(R"({ "WindowManager": { "topBar": "Top" },
      "children": [{ "name": "Top", "Frame": { "Offset": [0, 8], "Size": [10, 2] } }] })");
  Begin({{"Normal", "Red", 0, 3}});
  // The bar lies around the height 8. A ball popped at 0 sends its picture in front on "Top",
  // while one at 7.5 pops behind the bar and its picture stays on "Background".
  for (auto [height, layer] : {std::pair{0.0f, "Top"}, {7.5f, "Background"}}) {
    goals->TryIncreaseToMissions("Normal", "Red", {0, height});
    world.Frames(5);
    EXPECT_EQ(Scenes::Find("Flying")->Get<Group>()->Layer.ToText(), layer) << height;
    world.Play(1);
  }
}

TEST_F(Goals, StandInTheLargePlacesIfTheyFindRoom) {
  auto places = Scenes::Find<GoalObjectsReferencer>();
  // The second place also serves as the only large one. A single goal fits there, so the first
  // place stays hidden.
  places->LargeMissionUIObjects = {places->MissionUIObjects[1]};
  Begin({{"Normal", "Red", 0, 7}});
  EXPECT_EQ(Shown("1"), "");
  EXPECT_EQ(Shown("2"), "7");
}

TEST_F(Goals, WinWithTheLastOneAlsoWhenTheLevelSeemedLost) {
  // More than there are places, and one whose kind nobody knows.
  Begin({{"Normal", "Red", 0, 1}, {"Normal", "Blue", 0, 1}, {"Normal", "Red", 0, 1}, {"Ghost", "White", 0, 1}});
  // The bar has two places for four goals, and this one has neither a place nor an icon. It must
  // still count, or the level could not be won.
  goals->TryIncreaseToMissions("Ghost", "White", {});
  goals->TryIncreaseToMissions("Normal", "Blue", {});
  // One red ball serves both red goals, the first and the third, and a picture flies for each of
  // them.
  goals->TryIncreaseToMissions("Normal", "Red", {});
  // The level is lost while pictures are still in the air. When the last of them lands, the win
  // replaces the loss.
  GameStateManager::Instance->SetGameState(GameState::Lose);
  world.Play(1);
  EXPECT_EQ(Shown("1") + Shown("2"), "donedone");
  EXPECT_EQ(State(), GameState::Lose) << "the second red goal's picture still flies";
  world.Play(1);
  EXPECT_EQ(State(), GameState::Win);
}

TEST_F(Goals, TellSpawnPointsWhatIsNeeded) {
  // One of one is collected, so spawn points are refused another red ball. A kind without a goal
  // is free to come.
  Begin({{"Normal", "Red", 1, 1}});
  EXPECT_EQ(SpawnPoint::CanMissionSpawnMore.Ask("Normal", "Red"), false);
  EXPECT_EQ(SpawnPoint::CanMissionSpawnMore.Ask("Normal", "Blue"), true) << "nobody asks for it";
}

TEST_F(Goals, CanBeCompletedByForceWhilePlayGoesOn) {
  Begin({{"Normal", "Red", 0, 5}});
  // The first call fills the goals and leaves the game at Pause without a win. Called again in
  // Play, with the goals already full, it wins.
  goals->ForceCompleteAllMissions();
  EXPECT_EQ(State(), GameState::Pause);
  EXPECT_EQ(Shown("1"), "done");
  GameStateManager::Instance->SetGameState(GameState::Play);
  goals->ForceCompleteAllMissions();
  EXPECT_EQ(State(), GameState::Win);
}
