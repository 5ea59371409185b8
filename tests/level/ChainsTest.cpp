/*
 * Hangs chains between two points and checks their links, what they carry and where they break: at
 * a tied ball, at the last lock or under scissors. Open writes a small level as JSON, loads the
 * scene and lets it settle for ten frames, after which Find and BallAt look things up through the
 * managers. Both give null for what is gone, which is how the tests see that a broken chain has
 * left. Most breaks are measured by the links that remain, out of the nine that a chain from -3 to
 * 3 begins with.
 */
#include "OpenLevel.h"
#include "level/core/InteractionManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/chains/LevelObjChain.h"
#include "level/obstacles/locks/Padlock.h"

// Has no behaviour of its own, so a test can lock and unlock a chain by hand without the
// collecting that a Padlock needs.
class HangingLock : public BaseLevelObject {};
DESCRIBE(HangingLock)

struct Chains : OpenLevel {
  // Hides the Open of OpenLevel. Both arguments are JSON items joined by commas, without the
  // brackets around them; an empty string makes an empty list.
  void Open(std::string_view balls, std::string_view objects) {
    shelf.files["ScriptableLevel1"] = Format(
        R"({ "levelInfo": { "LevelNumber": 1, "MoveLimit": 20, "FieldPositions": { "IndexPositions": [{}] } },
             "levelBalls": [{0}], "levelObjects": [{1}] })",
        balls, objects);
    // Nothing waits for the load itself, so these frames have to pass before a test looks anything
    // up.
    Scenes::Load("LevelCommon").Forget();
    world.Frames(10);
  }
  // At the height 0. Its last end is tied to the named thing.
  static std::string Chain(std::string name, float from, float to, std::string tied = "") {
    LevelObjChainData data;
    data.ChainFirstPosition.x = from, data.ChainLastPosition.x = to;
    data.LastPositionConnectObjName = tied;
    LevelObjSaveData chain;
    chain.LevelObjType = "Chain", chain.LevelObjName = name;
    // The chain's own data is JSON kept as text inside the JSON of the object, so it is written
    // first and escaped by the outer ToJson.
    chain.AdditionalData = ToJson(data);
    return ToJson(chain);
  }
  // A chain finds its ball by a name made of main type, sub type and index: this one with index 2
  // is tied as "Normal_Red_2".
  static std::string Ball(int index, float x, float y, bool isPinned = false) {
    return Format(
        R"({ "Index": {0}, "MainType": "Normal", "SubType": "Red", "Position": [{1}, {2}], "isPinned": {3} })", index,
        x, y, isPinned ? "true" : "false");
  }
  Ref<LevelObjChain> Find(std::string name) {
    auto found = LevelObjsManager::Instance->GetLevelObjByName(name);
    return found ? found->Get<LevelObjChain>() : nullptr;
  }
  Ref<BallBase> BallAt(int index) {
    // The map gives a pointer to its entry, or null for an index it doesn't hold.
    auto* ball = BallManager::Instance->BallsByIndex.Find(index);
    return ball ? *ball : nullptr;
  }
  Ref<BaseLevelObject> HangLock(Ref<LevelObjChain> chain, float x) {
    auto lock = world.Load<BaseLevelObject>(
        R"({ "HangingLock": {}, "Body": { "Type": "Static" }, "Hinge": { "Anchor": [0, 0.8] } })");
    // The hinge's anchor lies 0.8 above the lock's middle, so at -0.6 it comes to 0.2, just over
    // the chain's height. The lock has to be in place before the chain takes hold of it.
    lock->object->SetPosition({x, -0.6f});
    chain->SetInteractableLock(lock);
    chain->Lock();
    return lock;
  }
};

TEST_F(Chains, HaveLinksForTheirLength) {
  // The lengths stand on both sides of a step: 3.0 needs five links, 3.1 a sixth. A chain without
  // length still gets two, one for each end.
  Open("", Chain("3.0", -1.5f, 1.5f) + "," + Chain("3.1", -1.55f, 1.55f) + "," + Chain("0", 2, 2));
  EXPECT_EQ(Find("3.0")->GetChainLinks().size(), 5u);
  EXPECT_EQ(Find("3.1")->GetChainLinks().size(), 6u);
  EXPECT_EQ(Find("0")->GetChainLinks().size(), 2u) << "both ends in one place";
  EXPECT_EQ(world.Log().find("can't be"), std::string::npos);
}

TEST_F(Chains, CarryBallsUntilTheBallAtTheirEndPops) {
  // Ball 2 is pinned where the chain ends and keeps that end up; ball 1 starts a little above the
  // middle and lies down on the links.
  Open(Ball(1, 0, 0.6f) + "," + Ball(2, 3, 0, true), Chain("Tied", -3, 3, "Normal_Red_2"));
  auto carried = BallAt(1), tied = BallAt(2);
  // Two seconds let the ball settle, so that the fifty frames after them measure rest and not the
  // landing.
  world.Play(2);
  for (int i = 0; i < 50; ++i) {
    world.Frames();
    ASSERT_NEAR(carried->object->Position().y, 0.5f, 0.1f);
    ASSERT_LT(std::abs(carried->Rigidbody->Velocity.y), 0.02f) << "it doesn't tremble";
  }

  // Popping the tied ball takes one link of the nine at once. The rest of the chain goes within
  // the next second, and what lay on it drops.
  tied->Explode();
  world.Frames(3);
  EXPECT_EQ(Find("Tied")->Attached->Links().size(), 8u) << "it breaks at the last link";
  world.Play(1);
  EXPECT_FALSE(Find("Tied"));
  EXPECT_LT(carried->object->Position().y, -2);
}

TEST_F(Chains, HoldABallThatHangsOnThem) {
  // The ball isn't pinned, so it swings down around the chain's first point. After twenty seconds
  // it hangs straight below: x near 0, and y near -2 for a chain of length 2.
  Open(Ball(1, 2, 0), Chain("Hanging", 0, 2, "Normal_Red_1"));
  auto ball = BallAt(1);
  EXPECT_TRUE(ball->IsConnectedToAnyChain());
  world.Play(20);
  EXPECT_NEAR(ball->object->Position().x, 0, 0.3f);
  EXPECT_NEAR(ball->object->Position().y, -2, 0.15f);

  Find("Hanging")->object->Destroy();  // as when the level moves on to another field
  world.Play(0.5f);
  // A chain that is destroyed without breaking must let go of its ball too, or the ball would keep
  // counting as connected and hang in the air.
  EXPECT_FALSE(ball->IsConnectedToAnyChain());
  EXPECT_LT(ball->object->Position().y, -2.5f);
}

TEST_F(Chains, BreakWhereTheirLockHung) {
  Open("", Chain("Locked", -3, 3));
  auto chain = Find("Locked");
  auto lock = HangLock(chain, 1.5f);
  world.Play(1);
  EXPECT_NEAR(lock->object->Position().x, 1.5f, 0.1f);
  EXPECT_NEAR(lock->object->Position().y, -0.8f, 0.2f) << "it hangs on the chain";

  chain->Unlock();
  // Nine links from -3 to 3 leave 0.75 between two, so the one at 1.5 is the seventh and six
  // remain before it.
  EXPECT_EQ(chain->Attached->Links().size(), 6u);
  chain->BreakChain(1);
  EXPECT_EQ(chain->Attached->Links().size(), 6u) << "once is enough";
  // The broken chain disappears after about a second. The lock is an object of its own and
  // outlives it.
  world.Play(1.1f);
  EXPECT_FALSE(Find("Locked"));
  EXPECT_TRUE(lock->object->IsActiveInTree()) << "the lock falls by itself";
}

TEST_F(Chains, HoldUntilTheLastOfTheirLocksOpens) {
  // The text begins with a comma, so it can be appended to the chain's JSON. LockedObjName ties
  // the lock to the chain, and one collected ball is enough to open it.
  auto lock = [](const char* name, float x) {
    return Format(R"(, { "LevelObjType": "Lock", "LevelObjName": "{0}", "Position": [{1}, 0], "AdditionalData":
      "{\"SubMatchType\": \"Red\", \"NeededCollectionAmount\": 1, \"LockedObjName\": \"Locked\"}" })",
                  name, x);
  };
  // Both orders are played, to show that the break follows the lock opened last and not its place
  // in the level's list.
  for (bool isLeftFirst : {true, false}) {
    Open("", Chain("Locked", -3, 3) + lock("Left", -1.5f) + lock("Right", 1.5f));
    auto chain = Find("Locked");
    auto open = [&](const char* name) {
      LevelObjsManager::Instance->GetLevelObjByName(name)->Get<Padlock>()->IncreaseCurrentAmountAndCheckLock(1);
      world.Play(1.45f);
    };
    open(isLeftFirst ? "Left" : "Right");
    world.Play(4);  // the opened one has gone
    EXPECT_TRUE(chain->IsHasLock());
    EXPECT_EQ(chain->Attached->Links().size(), 9u);
    open(isLeftFirst ? "Right" : "Left");
    // With the right lock last the chain breaks at 1.5 and keeps six links; with the left one last
    // it breaks at -1.5, the third link, and keeps two.
    EXPECT_EQ(chain->Attached->Links().size(), isLeftFirst ? 6u : 2u) << "it breaks where that one hung";
  }
}

// Without a comma in front, unlike the locks above, so the tests put one between chain and
// scissors.
static constexpr auto scissors = R"({ "LevelObjType": "Scissor", "LevelObjName": "Scissor", "Position": [0, 2, 0] })";

TEST_F(Chains, AreCutByScissors) {
  Open("", Chain("Cut", -3, 3) + "," + scissors);
  world.Play(1);
  // The chain is marked as breaking before it loses a link: after one second the mark is set and
  // all nine links are still there.
  EXPECT_TRUE(Find("Cut")->IsBreaking);
  EXPECT_EQ(Find("Cut")->Attached->Links().size(), 9u) << "not yet";
  world.Play(2);
  EXPECT_FALSE(Find("Cut"));
  world.Play(2);
  EXPECT_FALSE(LevelObjsManager::Instance->GetLevelObjByName("Scissor"));
}
// It may hold what the level still asks for.
TEST_F(Chains, KeepTheLastMoveWaitingForTheirScissors) {
  Open("", Chain("Cut", -3, 3) + "," + scissors);
  world.Call("LevelObjScissor.Unlock");
  // The "Lock" interaction has to run in each frame until the first link is gone, and be over as
  // soon as that has happened. The chain must still be found at that moment, since the loop reads
  // its links anew each time.
  while (Find("Cut")->Attached->Links().size() == 9) {
    ASSERT_TRUE(InteractionManager::IsAnyInteractionRunning("Lock"));
    world.Frames();
  }
  EXPECT_FALSE(InteractionManager::IsAnyInteractionRunning("Lock"));
}
TEST_F(Chains, AreSparedByScissorsWhileALockHangsOnThem) {
  Open("", Chain("Locked", -3, 3) + "," + scissors);
  // The lock is hung before time goes on, so that the scissors meet a locked chain.
  HangLock(Find("Locked"), 2);
  world.Play(3);
  EXPECT_FALSE(Find("Locked")->IsBreaking);
}

TEST_F(Chains, LidsCarryBallsUntilTheyOpen) {
  // The ball comes to rest on the closed lid at about 0.82. Once the lid is unlocked, it must be
  // below -1 a second later.
  Open(Ball(1, 0, 0.9f),
       R"({ "LevelObjType": "Lid", "LevelObjName": "Lid", "AdditionalData": "{\"OpeningSide\": 1}" })");
  world.Play(2);
  EXPECT_NEAR(BallAt(1)->object->Position().y, 0.82f, 0.03f);
  world.Call("LevelObjLid.Unlock");
  world.Play(1);
  EXPECT_LT(BallAt(1)->object->Position().y, -1);
}

// --- what falls in when one breaks
TEST_F(Chains, LetOtherBallsFallInWhenTheyBreakButNotWhenTheyAreCut) {
  for (bool isCut : {false, true}) {
    Open("", Chain("A", -1.5f, 1.5f));
    // Collects the ids that are fired. The chain is broken twice, so a second trigger would show
    // as "AA"; a chain marked as breaking beforehand, as scissors do, fires nothing.
    std::string fired;
    SpawnPointManager::Instance->OnTrigger.Add(&*SpawnPointManager::Instance,
                                               [&](const std::string& id) { fired += id; });
    Find("A")->SetChainIsBreaking(isCut);
    Find("A")->BreakChain(1);
    Find("A")->BreakChain(2);
    EXPECT_EQ(fired, isCut ? "" : "A");
  }
}
