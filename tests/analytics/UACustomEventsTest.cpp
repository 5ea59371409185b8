/*
 * Tests when a configured custom event is due and that it goes out a single time. The first test
 * parses conditions from JSON and asks MetCondition directly, with a player filled in by hand. The
 * second goes the whole way: the list comes from the remote config, the loaded manager takes it
 * in, and CheckEventsCanBeSent compares it with the stored player and reports to analytics and
 * attribution.
 */
#include "analytics/EventManager.h"
#include "analytics/UACustomEvents.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"

// Gives the name of the condition that was met, or an empty text when none was.
static std::string Met(const std::string& conditions, const UAEventData& player) {
  return FromJson<UACustomEvent>(R"({"_uaConditions":{)" + conditions + "}}").MetCondition(player);
}

TEST(UACustomEventsTest, AreSentOnTheirConditions) {
  UAEventData player;
  player.CohortDays = 3;
  player.SessionCount = 8;
  player.GameplayDuration = 60;
  player.CombinationOfRewardeds = RewardedCombinations::Double;
  player.CompletedRewardedVideo = 5;
  player.LastOpenedLevel = 20;
  player.TotalRevenue = 2;
  // A value equal to the wanted one is enough: level 20 meets 20 but not 21. The day has to fit
  // too, since CohortDay 2 fails for a player on day 3. An event without conditions isn't met.
  const struct {
    const char *conditions, *met;
  } cases[]{
      {"", ""},
      {R"("PurchaserCondition":{"isPurchaser":true})", ""},
      {R"("ARPUCondition":{"ARPU":2,"CohortDay":3})", "From ARPU"},
      {R"("LevelCondition":{"LevelAchievement":20,"CohortDay":3})", "From LevelAchievement"},
      {R"("LevelCondition":{"LevelAchievement":20,"CohortDay":2})", ""},
      {R"("LevelCondition":{"LevelAchievement":21,"CohortDay":3})", ""},
      {R"("SessionCondition":{"SessionCount":8,"CohortDay":3})", "From SessionCount"},
      {R"("RewardedShowCondition":{"RewardedShow":6,"CohortDay":3})", ""},
      {R"("RewardedCombinationCondition":{"CombinationOfRewardeds":1,"CohortDay":3})", "From CombinationOfRewardeds"},
      {R"("RewardedCombinationCondition":{"CombinationOfRewardeds":2,"CohortDay":3})", ""},
      {R"("RetentionCondition":{"Retention":3})", "From Retention"},
      {R"("GameplayDurationCondition":{"Duration":61,"CohortDay":3},"RetentionCondition":{"Retention":4})", ""},
  };
  for (auto& [conditions, met] : cases) EXPECT_EQ(Met(conditions, player), met) << conditions;
  // Day 0 is the delicate case, because a missing or null number could pass for a match with it.
  player.CohortDays = 0;
  EXPECT_EQ(Met(R"("LevelCondition":null,"RetentionCondition":null)", player), "") << "null isn't met at once";
  EXPECT_EQ(Met(R"("LevelCondition":{"LevelAchievement":20})", player), "From LevelAchievement") << "on the first day";
}

TEST(UACustomEventsTest, AreSentOnce) {
  TestWorld world;
  // The config is changed before the manager is loaded, and time passes before the check, so that
  // the list can arrive.
  auto start = [&](const std::string& list) {
    world.Call("LocalRemoteConfig.Change UACustomEvents '" + list + "'");
    world.Load(R"({ "FireEventAndRemoteManager": {} })");
    world.Play(3);
    UACustomEventsController::CheckEventsCanBeSent();
  };
  const std::string list =
      R"({"UACustomEvents":[{"EventName":"Valuable","AdjustEventToken":"abc123","_uaConditions":)"
      R"({"PurchaserCondition":{"isPurchaser":true},"LevelCondition":{"LevelAchievement":10,"CohortDay":9}}}]})";
  start(list);
  EXPECT_EQ(world.Read("LocalAnalytics.Counts"), "{}");

  // Either condition alone would do here, and the event names the purchaser one.
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::buyer, 1);
  StaticPlayerPref::SetLastOpenedLevel(10);
  world.Call("LocalRemoteConfig.Change UACustomEvents '{nonsense'");
  world.Call("FireEventAndRemoteManager.FetchDataAsync");
  world.Play(3);
  for (int twice = 0; twice < 2; ++twice) UACustomEventsController::CheckEventsCanBeSent();
  EXPECT_EQ(world.Read("LocalAnalytics.Latest.Valuable"),
            R"({"IsCustomEvent":"True","ConditionName":"From Purchaser"})")
      << "the old list stays when there is no other";
  world.Restart();
  start(list);
  // Still 1 after two checks before the restart and another one after it.
  EXPECT_EQ(world.Read("LocalAnalytics.Counts.Valuable"), "1");
  EXPECT_EQ(world.Read("LocalAttribution.Counts.abc123"), "1");
}
