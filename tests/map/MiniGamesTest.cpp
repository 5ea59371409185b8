/*
 * Checks which level has the next mini-game and whether it is due, given the levels won and the
 * last mini-game done. Most tests set a list with games before levels 10 and 20, then change the
 * progress or spoil the list.
 */
#include "engine/Test.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/files/LevelDataStore.h"
#include "level/minigames/MiniGameData.h"

struct MiniGames : testing::Test {
  TestWorld world;
  MiniGames() { world.Load(R"({ "FireEventAndRemoteManager": {}, "children": [{ "MiniGameRemoteData": {} }] })"); }

  static MiniGameData Before(int level, int seconds = 40) {
    return {level, "SaveTheChick", "MiniGameScriptableLevel2", seconds};
  }
  static MiniGameDataList Usual() { return {true, {Before(10), Before(20)}, {{GiftType::Coin, 40}}}; }
};

TEST_F(MiniGames, WaitForThePlayerAtTheNextLevelThatHasOne) {
  MiniGameDataHandler::SetMiniGameData(Usual());
  // The empty answer must not take away the games that are already set.
  MiniGameDataHandler::SetMiniGameData({});  // the server answers again
  // A game is due when its level is the next to play: 9 won makes 10 due, 5 won does not. With 10
  // won, the game there is missed and 20 is next, and 0 means that none is left.
  struct {
    int won, done, next;
    bool isDue;
  } cases[] = {
      {5, 0, 10, false},  {9, 0, 10, true},  {9, 10, 20, false}, {10, 0, 20, false}, {15, 0, 20, false},
      {19, 10, 20, true}, {19, 0, 20, true}, {19, 20, 0, false}, {20, 20, 0, false}, {0, 20, 10, false},
  };
  for (auto& c : cases) {
    StaticPlayerPref::SetLastOpenedLevel(c.won);
    StaticPlayerPref::SetLastOpenedMiniGameLevel(c.done);
    EXPECT_EQ(MiniGameDataHandler::NextLevel(), c.next) << c.won << " won, done before " << c.done;
    EXPECT_EQ(MiniGameDataHandler::IsDue(c.won + 1), c.isDue) << c.won << " won, done before " << c.done;
  }
}

TEST_F(MiniGames, TakeNothingBackFromWhoHasBeenFurtherElsewhere) {
  MiniGameDataHandler::SetMiniGameData(Usual());
  StaticPlayerPref::SetLastOpenedLevel(19);
  MiniGameDataHandler::SetData(20);
  // If this lowered the record to 10, the game at 20 would be due again with 19 levels won.
  MiniGameDataHandler::SetData(10);  // it was being played when the player's file came
  EXPECT_FALSE(MiniGameDataHandler::IsDue(20));
}

TEST_F(MiniGames, AreOnlyThereWhenThereIsSomethingToPlayFor) {
  auto noTime = Usual(), noReward = Usual(), old = Usual(), noFile = Usual(), nobody = Usual();
  noTime.miniGame[0].MiniGameCountdownTime = 0;
  noReward.rewards.clear();
  old.IsUsingNewSystem = false;
  noFile.miniGame[0].MiniGameScriptableLevelName = "?";
  nobody.miniGame[0].MiniGameConceptName = "SaveTheDragon";
  // A fault in one game skips that game, so 20 is next; a fault in the list as a whole leaves
  // none.
  for (auto& [list, next] : {std::pair{noTime, 20}, {noReward, 0}, {old, 0}, {noFile, 20}, {nobody, 20}}) {
    // Loaded anew for each case, as a list that is set once stays.
    world.Load(R"({ "MiniGameRemoteData": {} })");  // the game begins
    MiniGameDataHandler::SetMiniGameData(list);
    EXPECT_EQ(MiniGameDataHandler::NextLevel(), next);
  }
}

TEST_F(MiniGames, ComeToTheDeviceWithTheirLevels) {
  MiniGameDataHandler::SetMiniGameData(Usual());
  // Two levels from 9 on, so the file of the game before 10 belongs to them. It is named once,
  // although the game before 20 uses it too.
  auto keys = LevelDataStore::GetAllAssetKeys(9, 2);
  EXPECT_EQ(keys,
            (std::vector<std::string>{"Map0", "ScriptableLevel9", "ScriptableLevel10", "MiniGameScriptableLevel2"}));
}
