// The whole game, closed at any moment: what its player has in the end.
#include "../KilledGame.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"

// Wins level 7 once while RecordUntil gathers moments, then starts the game again from each of
// them and expects the same payment.
struct ClosedGame : KilledGame {
  // That the level was won, and what the stars pay that are stored for it.
  static void ExpectPaid() {
    EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), 7);
    auto& worth = EditorClassInitializer::Instance->GetCurrentConceptEconomySource(7);
    // Indexed by the number of stars, so no star adds 0 to the base. With three stars the total is
    // 10 + levelWinBase + levelWin3Stars, the 10 being the coins given before the start.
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
    // Without this, the loop below could pass with hardly a moment to try.
    EXPECT_GT(moments.size(), 2u);
    for (auto& moment : moments) {
      StartAt(moment);
      // What is still owed is paid after the start, so the total counts once the debt is down to
      // 0.
      Do({"until scene Map0 within 14", "until Goods.AmountOwed Coin == 0 within 5"});
      ExpectPaid();
    }
  }
};

TEST_F(ClosedGame, PaysAWonLevelOnce) { WinAndCloseAtAnyMoment("call ScoreManager.AddScore 100000"); }
TEST_F(ClosedGame, PaysForTheStarsThatItKeeps) { WinAndCloseAtAnyMoment("call ScoreManager.AddScore 0"); }
