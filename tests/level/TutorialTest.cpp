/*
 * Checks which levels get a tutorial and what it shows. Explains builds a world with the level
 * store and the tutorials, puts an optional server table into the stored remote values, raises
 * LevelDownloadComplete and then asks TutorialManager about one level. The last two tests load the
 * tutorials alone, to look at the data check and at a tutorial that is running while its table
 * changes.
 */
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/files/LevelDataStore.h"
#include "level/hud/TutorialManager.h"

// Whether a level has a tutorial, with what the server says.
static bool Explains(int level, const std::string& serverSays, const std::string& expectedLog = "") {
  TestWorld world;
  world.Load(R"({ "children": [
    { "name": "Remote values", "FireEventAndRemoteManager": {} },
    { "name": "Levels", "LevelDataStore": {} },
    { "use": "level/hud/Tutorials" }] })");
  world.Frames();
  // An empty serverSays writes nothing, so the manager answers from the table it was loaded with.
  if (!serverSays.empty()) {
    OrderedMap<std::string, std::string> values;
    values["TutorialData"] = serverSays;
    WriteMember("LocalRemoteConfig.Active", ToJson(values));
  }
  world.News();
  LevelDataStore::Instance->LevelDownloadComplete.Raise(RequestResult());
  // The default expectedLog is empty and find then returns 0, so the check only bites when a
  // caller passes a text.
  EXPECT_NE(world.News().find(expectedLog), std::string::npos);
  return TutorialManager::Instance->CheckAndStartTutorial(level).IsRunning();
}

static std::string TableWithOnly(int index, int level) {
  TutorialData data;
  // Rows are found by index, so index 200 makes 201 rows, of which only the last names a level.
  data.LevelTutorialNumbers.resize(std::size_t(index) + 1);
  data.LevelTutorialNumbers.back().TutorialLevel = level;
  return ToJson(data);
}

TEST(Tutorials, AreThoseOfTheTable) {
  EXPECT_TRUE(Explains(1, ""));
  EXPECT_FALSE(Explains(8, ""));
  EXPECT_TRUE(Explains(8, TableWithOnly(int(Tutorial::Chest), 8)));
  EXPECT_TRUE(Explains(8, TableWithOnly(200, 8))) << "of which this game knows only the text";
  EXPECT_FALSE(Explains(1, TableWithOnly(int(Tutorial::Chest), 8))) << "the old table is gone";
  EXPECT_FALSE(Explains(8, TableWithOnly(int(Tutorial::Hammer), 8)));
}
TEST(Tutorials, StayWhenTheServersTableIsOfNoUse) {
  EXPECT_TRUE(Explains(1, "{}"));
  EXPECT_TRUE(Explains(1, "{ damaged", "TutorialData: "));
}

TEST(Tutorials, NeedAPictureOrALesson) {
  TestWorld world;
  world.Load(R"({ "use": "level/hud/Tutorials" })");
  world.Call("TutorialManager.CheckData");
  WriteMember("TutorialManager.Lessons", "{}");
  EXPECT_ANY_THROW(world.Call("TutorialManager.CheckData")) << "as tools have no picture";
}

TEST(Tutorials, SayWhatTheyBeganWithWhenAnotherTableComes) {
  TestWorld world;
  world.Load(R"({ "use": "level/hud/Tutorials" })");
  world.Frames();
  auto& tutorials = *TutorialManager::Instance;
  ASSERT_TRUE(tutorials.CheckAndStartTutorial(1).IsRunning());
  auto& table = tutorials.LevelTutorialNumbers;
  // This is a copy of the text key. The loop below blanks the rows, and a reference would be blank
  // with them.
  auto text = std::ranges::find(table, 1, &TutorialInfo::TutorialLevel)->TutorialText;
  for (auto& each : table) each = {};
  world.Play(1);
  EXPECT_TRUE(std::ranges::count(Scenes::FindAll<Label>(), text, [](auto& label) { return label->Key; }));
}
