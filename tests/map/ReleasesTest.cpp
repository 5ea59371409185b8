#include "engine/Content.h"
#include "engine/Test.h"
#include "map/LevelUnlockConfig.h"

static bool IsThere(int level) {
  try {
    return !ReadContent(Format("level/levels/ScriptableLevel{0}.json", level)).empty();
  } catch (const std::exception&) {
    return false;
  }
}

TEST(Releases, EndAtTheLastLevelThatThereIs) {
  TestWorld world;
  Table<LevelUnlockConfig> releases{"map/releases.json"};
  EXPECT_TRUE(releases->IsValid());
  EXPECT_TRUE(IsThere(releases->maximumLevelCount));
  EXPECT_FALSE(IsThere(releases->maximumLevelCount + 1)) << "tell content/map/releases.json of the new levels";
}
