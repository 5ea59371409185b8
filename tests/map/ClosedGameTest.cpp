// The whole game, closed at any moment: what its player has in the end.
#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "engine/Storage.h"
#include "engine/scenario/Scenario.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"

struct ClosedGame : testing::Test {
  Scenario game{"StartUp"};
  std::set<std::string> moments;  // all that was ever stored, ten times a second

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
      moments.insert(Files::Read(file));
    }
  }
  void StartAt(const std::string& moment) {
    auto path = std::filesystem::path(Files::Folder()) / file;
    game.Do("kill");
    std::ofstream(path, std::ios::binary) << moment;
    game.Do("start");
  }
  static std::string Result() {
    return Format("{0} coins, level {1}", PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal),
                  StaticPlayerPref::LastOpenedLevel());
  }
  static constexpr const char* file = "values.cbor";
};

TEST_F(ClosedGame, PaysAWonLevelOnceWheneverThatIs) {
  Do({"given pref lastOpenedLevel 6", "given pref coinTotal 10", "start", "until text \"LEVEL 7\" within 14",
      "tap \"PLAY\"", "until GameStateManager.CurrentGameState == Play within 20", "wait 2",
      "call GameRelevantDatas.SetMoveAmount 8", "call MissionsManager.ForceCompleteAllMissions"});
  RecordUntil("text \"No, thanks\"");
  game.Do("tap \"No, thanks\"");
  RecordUntil("scene Map0");
  RecordUntil("pref coinTotal > 10");
  RecordUntil("InOutManager.InOutCheck == 0");
  auto wanted = Result();
  EXPECT_GT(moments.size(), 2u);
  for (auto& moment : moments) {
    StartAt(moment);
    Do({"until scene Map0 within 14", "until Goods.AmountOwed Coin == 0 within 5"});
    EXPECT_EQ(Result(), wanted);
  }
}
