/*
 * Checks how level stars and other small lists are kept as text in the storage, and how the
 * controller repairs, improves and reloads them. In the text each level is followed by its stars,
 * with a comma between them and a dash after the pair. At the start the controller merges this
 * list with older keys that hold one level each. The online record uses another form, two lists
 * side by side.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "foundation/prefs/LevelStar.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/LevelStarsDictionary.h"
#include "foundation/prefs/PlayerPrefsParser.h"
#include "foundation/prefs/PrefHelper.h"

TEST(StoredLists, ReadWhatTheyWrote) {
  TestWorld world;
  const struct {
    // Empty pieces are skipped, a group without a comma is dropped, and a value that is no number
    // becomes 0, as with x.
    const char *stored, *clean;
  } cases[] = {{"1,3-2,1-", "1,3-2,1-"}, {"3,,2--4,1,", "3,2-4,1-"}, {"", ""}, {"7-2,x-", "2,0-"}};
  for (auto& c : cases) {
    Storage::Set("stars", c.stored);
    PlayerPrefsParser::SaveValuesToPlayerPrefs(PlayerPrefsParser::GetAllValues("stars"), "stars");
    EXPECT_EQ(Storage::Get("stars", "none"), c.clean);
  }
  PlayerPrefsParser::SaveValues("stars", 9, 3);
  EXPECT_EQ(PlayerPrefsParser::GetValueForALevel("stars", 9), 3);

  // The value comes first and the key second, the other way round than in the parser's calls
  // above.
  PrefHelper::SaveValueToPlayerPrefs("PlayOn", "videos");
  PrefHelper::SaveValueToPlayerPrefs("Chest", "videos");
  EXPECT_EQ(Storage::Get("videos", ""), std::string("PlayOn,Chest,"));
  EXPECT_EQ(PrefHelper::GetAllValues("videos"), (std::vector<std::string>{"PlayOn", "Chest"}));
}

TEST(LevelStars, AreNeverLostAtTheStart) {
  // Gaps up to the last opened level are filled from the older keys, or with 0 where there is
  // none: in the last row, level 2 gets its 2 stars at the end of the list. What the list holds
  // already wins, so level 1 keeps 3 although its old key says 1.
  const struct {
    int lastOpenedLevel;
    const char *stored, *then;
  } cases[] = {{0, nullptr, ""},
               {4, nullptr, "1,1-2,2-3,3-4,0-"},
               {5, "1,3-2,3-3,2-4,1-5,3-", "1,3-2,3-3,2-4,1-5,3-"},
               {6, "1,3-2,3-3,2-4,1-5,3-", "1,3-2,3-3,2-4,1-5,3-6,0-"},
               {3, "1,3-3,2-", "1,3-3,2-2,2-"}};
  for (auto& c : cases) {
    TestWorld world;
    for (int level = 1; level <= 3; ++level) Storage::Set(Format("{0}_stars_", level), level);
    Storage::Set("lastOpenedLevel", c.lastOpenedLevel);
    if (c.stored) Storage::Set("LevelStars", c.stored);
    LevelStarController::Instance->SetLevelStars();
    EXPECT_EQ(Storage::Get("LevelStars", "none"), c.then);
  }
}

TEST(LevelStars, AreSavedOnlineWhenTheyImprove) {
  TestWorld world;
  int saves = 0;
  auto connection = LevelStarController::StarsImproved.Always([&] { ++saves; });
  auto& stars = *LevelStarController::Instance;
  EXPECT_TRUE(stars.CanUpdateLevelStar(7, 0)) << "not won yet";
  stars.UpdateLevelStar(7, 2);
  EXPECT_EQ(saves, 1);
  EXPECT_FALSE(stars.CanUpdateLevelStar(7, 2));
  stars.UpdateLevelStar(7, 1);
  EXPECT_EQ(saves, 1);
  // StarsImproved is static and outlives the world, while the callback refers to the local saves;
  // left connected, it would write to a variable that is gone.
  LevelStarController::StarsImproved.Remove(connection);

  world.Restart();
  // Instance is asked again here, since the reference above belongs to the run before the restart.
  EXPECT_EQ(LevelStarController::Instance->TryGetLevelStarValue(7), 1);
  EXPECT_EQ(LevelStarController::Instance->TryGetLevelStarValue(8), 0);
}

TEST(LevelStars, HaveATextForm) {
  EXPECT_EQ((LevelStar{12, 3}.ToText()), "12_3");
  EXPECT_EQ(LevelStar::FromText("12_3"), (LevelStar{12, 3}));
  // Without the underscore there are no stars to read, which is an error and not a 0.
  EXPECT_ANY_THROW(LevelStar::FromText("12"));
}

struct OnlineRecord {
  LevelStarsDictionary levelStars;
};
DESCRIBE(OnlineRecord, levelStars)

TEST(LevelStars, AreTwoListsInTheRecordOnline) {
  // Pairs are made by position: 1 gets 1, 2 gets 2, then 1 gets 3. The 4 has no partner and is
  // dropped.
  auto record = FromJson<OnlineRecord>(R"({"levelStars":{"keyData":[1,2,1,4],"valueData":[1,2,3]}})");
  EXPECT_EQ(record.levelStars[1], 3) << "the last one counts";
  EXPECT_EQ(ToJson(record), R"({"levelStars":{"keyData":[1,2],"valueData":[3,2]}})");
}
