/*
 * Plays the timed mini game from its explanation to a win, a loss or a missing level file. The
 * fixture puts the level's data and file in place, Open loads the scene, and Begin also taps the
 * explanation away, which starts the countdown. Goals are reported straight to the missions
 * manager, so no ball has to be popped. The countdown, the press that sinks with it and the sounds
 * have to stop and go on together.
 */
#include "Shelf.h"
#include "app/audio/AudioManager.h"
#include "app/goods/Goods.h"
#include "engine/Scenes.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameStateManager.h"
#include "level/files/ScriptableLevelLoader.h"
#include "level/goals/MissionsManager.h"
#include "level/minigames/MiniGameCountDownManager.h"
#include "level/minigames/MiniGameData.h"

// The one before level 15: 15 rocks in 40 seconds.
struct MiniGame : testing::Test {
  TestWorld world;
  Shelf& shelf = Shelf::Use();

  MiniGame() {
    world.Load(R"({ "FireEventAndRemoteManager": {}, "children": [{ "MiniGameRemoteData": {} }] })");
    // The first 40 is the time in seconds, the second the coins a win pays. The file named here
    // must be on the shelf under the same name, and its goal of 15 rocks decides the win.
    MiniGameDataHandler::SetMiniGameData(
        {true, {{15, "SaveTheChick", "MiniGameScriptableLevel2", 40}}, {{GiftType::Coin, 40}}});
    StaticPlayerPref::SetCurrentMiniGameLevel(15);
    shelf.files["MiniGameScriptableLevel2"] = R"({ "levelInfo": {
      "MissionEntries": { "Entries": [{ "MainType": "Rock", "SubType": "Rock", "MaxAmount": 15 }] },
      "FieldPositions": { "IndexPositions": [{}] } } })";
  }
  void Open() {
    Scenes::Load("MiniGameCommon").Forget();
    world.Frames(10);
  }
  // The second of waiting matters: a tap right after opening is ignored, and the countdown would
  // never start.
  void Begin() {
    Open();
    world.Play(1);
    world.Tap({540, 960});
    world.Frames(2);
  }
  static void PopRocks(int count) {
    while (count--) MissionsManager::Instance->TryIncreaseToMissions("Rock", "Rock", {});
  }
  static float Left() { return MiniGameCountDownManager::Instance->CurrentCountdownTime(); }
  static float Press() { return Scenes::Find("Press")->Position().y; }
  static GameState State() { return GameStateManager::Instance->CurrentGameState; }
};

TEST_F(MiniGame, WaitsForTheTapOnItsExplanation) {
  Open();
  world.Tap({540, 960});  // the one that has opened it
  world.Play(3);
  // Compared exactly, since not even a frame may be counted before the explanation is tapped away.
  EXPECT_EQ(Left(), 40);
  EXPECT_EQ(world.Read("\"Few/Icon\"/Picture.Sprite"), "ball_rock_1");
  EXPECT_EQ(world.Read("\"Shown/Icon\"/Picture.Sprite"), "ball_rock_1");
  world.Tap({540, 960});
  world.Play(2);
  EXPECT_NEAR(Left(), 38, 0.2f);
  EXPECT_FALSE(Scenes::Find("Explanation")->Child("Shown")->IsActive());
}

TEST_F(MiniGame, SilencesTheMap) {
  AudioManager::Instance->PlaySound(MapAudioNames::MapSong, {.loop = true});
  Open();
  EXPECT_FALSE(AudioManager::Instance->IsPlaying(MapAudioNames::MapSong));
  EXPECT_TRUE(AudioManager::Instance->IsPlaying(MiniGamesAudioNames::MainGameSound));
}

TEST_F(MiniGame, RestsUnderAWindow) {
  Begin();
  // Leaves about 7 of the 40 seconds, late enough for the alarm to be sounding.
  world.Play(33);
  auto state = GameStateManager::Instance;
  EXPECT_TRUE(AudioManager::Instance->IsPlaying(MiniGamesAudioNames::AlarmSound));
  state->SetGameState(GameState::Pause);
  world.Frames();
  // Read one frame after the pause, so the values are those at rest. Ten seconds is longer than
  // the time left, so a countdown that kept running would also lose the game.
  float left = Left(), press = Press();
  world.Play(10);
  EXPECT_EQ(Left(), left);
  EXPECT_EQ(Press(), press);
  for (auto sound : {MiniGamesAudioNames::AlarmSound, MiniGamesAudioNames::PressSound})
    EXPECT_FALSE(AudioManager::Instance->IsPlaying(sound));
  state->SetGameState(GameState::Resume);
  world.Play(1);
  EXPECT_NEAR(Left(), left - 1, 0.1f);
  EXPECT_LT(Press(), press);
  EXPECT_TRUE(AudioManager::Instance->IsPlaying(MiniGamesAudioNames::AlarmSound));
}

TEST_F(MiniGame, IsWonWithTheLastOfItsGoal) {
  Begin();
  PopRocks(3);
  world.Frames();
  EXPECT_EQ(world.Read("\"Shown/Count\"/Label.Text"), "3/15");
  // 3 and 12 make the 15 needed, and the win comes at once, without a frame in between.
  PopRocks(12);
  EXPECT_EQ(State(), GameState::Win);
  float left = Left();
  // Longer than the whole countdown, so the win would turn into a loss if the time were still
  // running.
  world.Play(50);
  EXPECT_EQ(Left(), left);
  EXPECT_EQ(State(), GameState::Win);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 40);
}

TEST_F(MiniGame, IsLostForGoodWhenTheTimeIsUp) {
  Begin();
  // One short of the goal, so only the clock can end the game.
  PopRocks(14);
  float start = Press();
  auto press = Scenes::Find("Press"), chick = Scenes::Find("Chick");  // the window that follows has a picture of both
  world.Play(20);
  // After 20 of 40 seconds the press is halfway between where it started and the head.
  EXPECT_NEAR(Press(), (start + Scenes::Find("Head")->Position().y) / 2, 0.1f);
  EXPECT_EQ(State(), GameState::Play);
  // Brings the total to 40.5 seconds, just past the end.
  world.Play(20.5f);
  EXPECT_EQ(State(), GameState::Lose);
  EXPECT_EQ(press->Position().y, chick->Position().y) << "it is down on the table";
  // The missing rock comes too late: it neither turns the loss into a win nor raises the count
  // above 14.
  PopRocks(1);
  EXPECT_EQ(State(), GameState::Lose);
  EXPECT_EQ(MissionsManager::Instance->MissionEntries->Entries[0].CurrentAmount, 14);
}

TEST_F(MiniGame, WithoutItsFileLeadsBack) {
  shelf.files.Remove("MiniGameScriptableLevel2");
  int failed = 0;
  auto connection = ScriptableLevelLoader::LoadFailed.Always([&](int level) { failed = level; });
  Open();
  // The listener writes to a local variable, so it has to go before the test returns.
  ScriptableLevelLoader::LoadFailed.Remove(connection);
  EXPECT_EQ(failed, 15);
  EXPECT_EQ(StaticPlayerPref::LastOpenedMiniGameLevel(), 0) << "it is still to be played";
  EXPECT_NE(world.News().find("MiniGameScriptableLevel2"), std::string::npos);
}
