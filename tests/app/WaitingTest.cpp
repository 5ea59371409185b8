/*
 * Checks that the loading picture stays up while any Waiting object is still waiting, and that End
 * accepts just the latest number that Begin gave.
 */
#include "app/popups/Waiting.h"
#include "app/popups/WindowManager.h"
#include "engine/Test.h"

struct WaitingTest : testing::Test {
  TestWorld world;
  Ref<Object> popups = world.Load(R"({ "WindowManager": { "loading": "Loading" },
      "children": [{ "name": "Loading", "active": false }] })");
  bool IsLoadingShown() const { return popups->Child("Loading")->IsActive(); }
};

TEST_F(WaitingTest, ThePictureShowsAsLongAsAnybodyWaits) {
  Waiting name;
  int first = name.Begin();
  {
    // Never gets its End; its destruction at the end of the block takes the picture away.
    Waiting team;
    team.Begin();
    EXPECT_TRUE(name.End(first));
    EXPECT_TRUE(IsLoadingShown());
  }
  EXPECT_FALSE(IsLoadingShown()) << "who is gone doesn't wait";
}

TEST_F(WaitingTest, OnlyTheAnswerThatIsWaitedForCounts) {
  Waiting waiting;
  // The second Begin outdates the first number. The valid one works once.
  int early = waiting.Begin(), late = waiting.Begin();
  EXPECT_FALSE(waiting.End(early));
  EXPECT_TRUE(IsLoadingShown());
  EXPECT_TRUE(waiting.End(late));
  EXPECT_FALSE(waiting.End(late));
  waiting.GiveUp();
  EXPECT_FALSE(IsLoadingShown());
}
