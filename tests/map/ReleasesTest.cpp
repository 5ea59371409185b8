/*
 * Holds the release table against the level files and the map page, so that a level that is added
 * or made hard fails here until the page is made anew.
 */
#include "../level/LastLevel.h"
#include "engine/Content.h"
#include "engine/Test.h"
#include "level/files/LevelDataHelper.h"
#include "map/LevelButton.h"
#include "map/LevelUnlockConfig.h"

TEST(Releases, FitTheLevelsThatThereAre) {
  static constexpr auto advice = "run tools/map/pages.py";
  TestWorld world;
  Table<LevelUnlockConfig> releases{"map/releases.json"};
  EXPECT_TRUE(releases->IsValid());
  EXPECT_EQ(releases->maximumLevelCount, LastLevel()) << advice;
  auto page = world.Load(R"({ "active": false, "children": [{ "use": "map/scenes/Map0" }] })");
  for (auto& button : page->GetAllInChildren<LevelButton>()) {
    // Stops at the first button beyond the last level, which relies on the buttons coming in
    // ascending order.
    if (button->LevelNumber > releases->maximumLevelCount) break;
    EXPECT_EQ(button->isHard, LevelDataHelper::IsHardLevel(button->LevelNumber))
        << button->LevelNumber << ": " << advice;
  }
}
