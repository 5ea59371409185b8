// What a player who thinks of the goals taps first. The groups don't touch each other.
#include "OpenLevel.h"
#include "devtools/LevelPlayer.h"
#include "level/balls/BallNormal.h"

// Three reds lie on the left, two blues on the right and a lone green above the first blue. Each
// test changes something about them and sees from the missing balls which group the first tap
// took.
struct LevelPlayers : OpenLevel {
  explicit LevelPlayers(std::string_view more = "") {
    Open("Red -3 0, Red -2 0, Red -1 0, Blue 2 0, Blue 3 0, Green 2 1", "", more);
  }

  static std::vector<Ref<BallBase>> Of(const char* colour) {
    return BallManager::Instance->GetBallsByMainAndSubType("Normal", colour);
  }
  void Play() {
    LevelPlayer().Tap();
    world.Play(1);
  }
};

TEST_F(LevelPlayers, BeginBesideGlass) {
  Of("Red")[0]->isBehindGlass = true;
  Play();
  EXPECT_TRUE(Of("Red").empty()) << "the others take its tap";
}
TEST_F(LevelPlayers, LeaveWhatGlassCovers) {
  // With no red left to tap, the smaller group of blues is the only one.
  for (auto& ball : Of("Red")) ball->isBehindGlass = true;
  Play();
  EXPECT_TRUE(Of("Blue").empty());
}
TEST_F(LevelPlayers, BeginBesideIce) {
  // The iced ball loses its ice instead of popping, so one of the three reds stays.
  Of("Red")[0]->Get<BallNormal>()->AddIce();
  Play();
  EXPECT_EQ(Of("Red").size(), 1u) << "and it is free now";
}
TEST_F(LevelPlayers, ClearTheWayOfAnimals) {
  // Only the type is changed, so the green ball counts as an animal at (2, 1) without one in the
  // level file.
  Of("Green")[0]->MainType = "MissionLineCollect";
  Play();
  EXPECT_TRUE(Of("Blue").empty()) << "it lies on them";
  EXPECT_EQ(Of("Red").size(), 3u);
}
TEST_F(LevelPlayers, BreakChains) {
  Of("Blue")[0]->OnChainConnect({});
  Play();
  EXPECT_TRUE(Of("Blue").empty()) << "one of them holds the chain";
  EXPECT_EQ(Of("Red").size(), 3u);
}

// Water above the balls turns the way round: the animal has to rise, so popping the blues under it
// doesn't help any more and the larger group is taken.
struct LevelPlayersByWater : LevelPlayers {
  LevelPlayersByWater() : LevelPlayers(R"(, "levelObjects": [{ "LevelObjType": "Water", "Position": [0, 4] }])") {}
};
TEST_F(LevelPlayersByWater, ClearTheWayUp) {
  Of("Green")[0]->MainType = "MissionLineCollect";
  Play();
  EXPECT_TRUE(Of("Red").empty()) << "nothing lies on the animal";
  EXPECT_EQ(Of("Blue").size(), 2u);
}
