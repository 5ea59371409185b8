// The whole game, closed at any moment: what its player has in the end.
#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "engine/Storage.h"
#include "engine/scenario/Scenario.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"

struct ClosedGame : testing::Test {
  Scenario game{"StartUp"};
  using Files = std::map<std::string, std::string>;
  std::set<Files> moments;  // all that was ever stored, ten times a second

  void Do(std::initializer_list<const char*> lines) {
    for (auto* line : lines) game.Do(line);
  }
  bool Sees(const std::string& what) {
    try {
      game.Do("expect " + what);
      return true;
    } catch (const std::exception&) {
      return false;
    }
  }
  void RecordUntil(const std::string& what) {
    for (int tenths = 0; !Sees(what); ++tenths) {
      ASSERT_LT(tenths, 300) << what;
      game.Do("wait 0.1");
      moments.insert(Stored());
    }
  }
  void StartAt(const Files& moment) {
    auto folder = Folder();
    game.Do("kill");
    std::filesystem::remove(folder / "values-on-disk.cbor");  // it may be newer
    for (auto& [name, bytes] : moment) std::ofstream(folder / name, std::ios::binary) << bytes;
    game.Do("start");
  }
  static Files Stored() {
    Files files;
    for (const char* name : {"values.cbor", "values-by-turns.cbor"}) {
      std::ifstream file(Folder() / name, std::ios::binary);
      files[name] = {std::istreambuf_iterator<char>(file), {}};
    }
    return files;
  }
  static std::filesystem::path Folder() { return std::filesystem::path(::Files::Folder()).parent_path(); }
  // That the level was won, and what the stars pay that are stored for it.
  static void ExpectPaid() {
    EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), 7);
    auto& worth = EditorClassInitializer::Instance->GetCurrentConceptEconomySource(7);
    const int forStars[]{0, worth.levelWin1Star, worth.levelWin2Stars, worth.levelWin3Stars};
    int stars = LevelStarController::Instance->TryGetLevelStarValue(7);
    EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal),
              10 + worth.levelWinBase + forStars[stars]);
  }
  void WinAndCloseAtAnyMoment(const char* points) {
    Do({"given pref lastOpenedLevel 6", "given pref coinTotal 10", "given pref IsFirstSessionGiftGiven 1", "start",
        "until text \"LEVEL 7\" within 14", "tap \"PLAY\"", "until GameStateManager.CurrentGameState == Play within 20",
        "wait 2", points, "call GameRelevantDatas.SetMoveAmount 8", "call MissionsManager.ForceCompleteAllMissions"});
    RecordUntil("text \"No, thanks\"");
    game.Do("tap \"No, thanks\"");
    RecordUntil("scene Map0");
    RecordUntil("pref coinTotal > 10");
    RecordUntil("InOutManager.InOutCheck == 0");
    ExpectPaid();
    EXPECT_GT(moments.size(), 2u);
    for (auto& moment : moments) {
      StartAt(moment);
      Do({"until scene Map0 within 14", "until Goods.AmountOwed Coin == 0 within 5"});
      ExpectPaid();
    }
  }
};

TEST_F(ClosedGame, PaysAWonLevelOnce) { WinAndCloseAtAnyMoment("call ScoreManager.AddScore 100000"); }
TEST_F(ClosedGame, PaysForTheStarsThatItKeeps) { WinAndCloseAtAnyMoment("call ScoreManager.AddScore 0"); }
