/*
 * Checks locks and unlocks: the order in which they become active, how popped balls fly to them
 * and count, what they do to the ball they hold, and what their opening sets off. OpenWith turns a
 * short text into a level with locks, balls and a spawn point. Tests then either Pop balls, which
 * takes the whole way with its flight, or Fill a lock at once, and play on for the time of a
 * flight or an opening. Lock and Ball look things up by name each time, so they also show what is
 * gone.
 */
#include "OpenLevel.h"
#include "app/audio/AudioManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/core/InteractionManager.h"
#include "level/core/ScoreManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/locks/LockManagerBase.h"

struct Locks : OpenLevel {
  // `locks` are "Lock A 2 Red 3 Normal_Blue_1": type, name, order, colour, number, and what it hangs on.
  void OpenWith(std::string_view locks, std::string_view balls = "", std::string_view header = "") {
    std::string list, type, name, colour, held;
    std::istringstream words{std::string(locks)};
    int order, needed;
    // The comma sticks to the last word of an entry, as in "-,", so held is cut there. The last
    // entry has no comma, and find then returns npos, which keeps the whole word. The loop ends
    // when six words can't be read any more.
    for (; words >> type >> name >> order >> colour >> needed >> held; words.ignore(1, ','))
      list += Format(
          R"({0}{ "LevelObjType": "{1}", "LevelObjName": "{2}", "OrderIndex": {3}, "Position": [3, 3], "AdditionalData":
             "{\"SubMatchType\": \"{4}\", \"NeededCollectionAmount\": {5}, \"LockedObjName\": \"{6}\"}" })",
          list.empty() ? "" : ", ", type, name, order, colour, needed, held.substr(0, held.find(',')));
    Open(balls, header,
         Format(R"(, "levelObjects": [{0}], "spawnPoints": [{ "SpawnData": { "AssignedSpawnGroupDataName": "1" } }])",
                list));
  }
  Ref<Padlock> Lock(const std::string& name) {
    auto levelObj = LevelObjsManager::Instance->GetLevelObjByName(name);
    return levelObj ? levelObj->Get<Padlock>() : nullptr;
  }
  Ref<BallBase> Ball(const std::string& name) { return BallManager::Instance->GetBallByName(name); }
  // Joins the names of the locks that are having their turn, without those already unlocked but
  // still in the scene.
  std::string Active() {
    std::string names;
    for (auto& [name, lock] : LevelObjsManager::Instance->LevelObjsByName)
      if (lock->Get<Padlock>()->IsActive() && !lock->Get<Padlock>()->IsUnlocked()) names += name;
    return names;
  }
  // 99 is more than any lock in these tests needs, and it counts at once, without a flight.
  void Fill(const std::string& name) { Lock(name)->IncreaseCurrentAmountAndCheckLock(99); }
  // All balls are made first and then destroyed in the same frame. The frame before lets them
  // settle into the game, the one after lets their end be noticed.
  void Pop(std::string colour, int count = 1) {
    std::vector<Ref<BallBase>> balls;
    for (int i = 0; i < count; ++i) balls.push_back(BallManager::Instance->CreateBall("Normal", colour, {0, -3}));
    world.Frames();
    for (auto& ball : balls) ball->Destroy();
    world.Frames();
  }
  // Seconds until a popped ball has landed, and until a full lock has let go of its ball and the
  // next order has its turn.
  static constexpr float flight = 0.9f, opening = 1.45f;
};

TEST_F(Locks, OpenFromTheHighestOrderDown) {
  OpenWith("Lock A 2 Red 1 -, Lock B 2 Blue 1 -, UnLock C 1 Red 1 -, Lock D 0 Red 1 -");
  EXPECT_EQ(Active(), "AB");
  Fill("A");
  world.Play(opening);
  EXPECT_EQ(Active(), "B") << "the order waits for both";
  Fill("B");
  world.Play(opening);
  EXPECT_EQ(Active(), "C");
  Fill("C");
  world.Play(opening);
  EXPECT_EQ(Active(), "D");
  // A, B and C have opened and scored, an unlock as much as a lock. D has only got its turn.
  EXPECT_EQ(ScoreManager::Instance->GameScore(), 3 * EditorClassInitializer::Instance->Scores().lockScore);
}

TEST_F(Locks, AreHeardWhenTheyRattleBeforeTheirTurn) {
  OpenWith("Lock A 1 Red 1 -, Lock B 0 Red 1 -");
  auto isHeard = [] { return AudioManager::Instance->IsPlaying(GameAudioNames::DeactiveLockAnimation); };
  auto isMoving = [&] { return std::abs(Lock("B")->object->Child("Look")->LocalRotation()) > 0.5f; };
  // Below 0 means not yet; if the lock never moves, the check for more than 1 second fails.
  float heard = -1, moving = -1;
  for (float seconds = 0; seconds < 3; seconds += 0.02f, world.Frames()) {
    if (heard < 0 && isHeard()) heard = seconds;
    if (moving < 0 && isMoving()) moving = seconds;
  }
  EXPECT_GT(moving, 1);
  EXPECT_NEAR(heard, moving, 0.1f);
}

TEST_F(Locks, LeaveTheOrderWhenTheyVanish) {
  OpenWith("Lock A 3 Red 1 Normal_Red_1, Lock B 2 Red 1 -, Lock C 1 Red 1 -", "Red 0 0");
  // B goes while A still has the turn. When A goes too, C must follow and not wait for B, which
  // can't open any more.
  Lock("B")->object->Destroy();
  world.Frames(2);
  EXPECT_EQ(Active(), "A");
  EXPECT_FALSE(Ball("Normal_Red_1")->canAcceptInput());
  Lock("A")->object->Destroy();
  world.Frames(2);
  EXPECT_EQ(Active(), "C");
  EXPECT_TRUE(Ball("Normal_Red_1")->canAcceptInput()) << "nothing stays locked for ever";
}

TEST_F(Locks, HoldTheirBallUntilTheLastOneHasLanded) {
  OpenWith("Lock A 0 Red 15 Normal_Blue_1, Lock B 0 Red 20 -", "Blue 0 0");
  auto ball = Ball("Normal_Blue_1");
  ball->UnPin();
  Pop("Red", 14);
  Pop("Blue");
  world.Play(flight + opening);
  // 14 of 15 and 14 of 20 have come; the blue one counts for neither.
  EXPECT_EQ(Lock("A")->AmountLeft(), 1);
  EXPECT_EQ(Lock("B")->AmountLeft(), 6) << "a ball counts for all that want it";
  // UnPin was called before, but a held ball stays fixed until its lock opens.
  EXPECT_EQ(ball->Rigidbody->Type, BodyType::Static);

  Pop("Red", 2);
  EXPECT_EQ(Lock("A")->AmountLeft(), 1) << "they are on their way";
  while (Lock("A")->AmountLeft() > 0) world.Frames();
  // Counted from the landing, the ball is still held after 1.3 seconds and free after 1.5. The
  // lock itself stays longer: it is there at 4.2 seconds and gone at 4.5.
  world.Play(1.3f);
  EXPECT_FALSE(ball->canAcceptInput());
  world.Play(0.2f);
  EXPECT_TRUE(ball->canAcceptInput());
  EXPECT_EQ(ball->Rigidbody->Type, BodyType::Dynamic);
  world.Play(2.7f);
  EXPECT_TRUE(Lock("A"));
  world.Play(0.3f);
  EXPECT_FALSE(Lock("A"));
}

TEST_F(Locks, StayWhenTheirBallIsFreedAndOpenForNothing) {
  // Both locks hang on the same ball, so it falls only after both have lost it, while they stay
  // where they were.
  OpenWith("Lock A 1 Red 1 Normal_Blue_1, Lock B 0 Red 1 Normal_Blue_1", "Blue 0 0");
  auto ball = Ball("Normal_Blue_1");
  ball->UnPin();
  for (auto* lock : {"A", "B"}) Lock(lock)->Lose(*ball);
  world.Play(1);
  EXPECT_TRUE(ball->canAcceptInput());
  EXPECT_LT(ball->object->Position().y, -1) << "it falls";
  EXPECT_NEAR(Lock("A")->object->Position().y, 3, 0.1f);
  // This hold comes from neither A nor B. Opening them must not undo it, since they gave up their
  // own with Lose.
  ball->Lock();  // by another one
  for (auto* lock : {"A", "B"}) {
    Fill(lock);
    world.Play(opening);
  }
  EXPECT_FALSE(ball->canAcceptInput()) << "these don't open that one";
}

// Some levels call the only kind of rocks something else than the catalogue does.
TEST_F(Locks, OpenForRocks) {
  OpenWith("Lock A 0 Normal 1 -");
  // The short text has no word for the main type, so it is set after the level has opened.
  Lock("A")->LockData.MainMatchType = "Rock";
  auto rock = BallManager::Instance->CreateBall("Rock", "Normal", {0, -3});
  world.Frames();
  rock->Destroy();
  world.Play(flight);
  EXPECT_EQ(Lock("A")->AmountLeft(), 0);
}

TEST_F(Locks, StopWhatHangsOnAnUnlockAtTheEnd) {
  OpenWith("UnLock A 0 Red 1 Normal_Blue_1", "Blue 0 0");
  // An unlock works the other way round: its ball is free until it opens and held from then on.
  EXPECT_TRUE(Ball("Normal_Blue_1")->canAcceptInput());
  Fill("A");
  world.Play(opening);
  EXPECT_FALSE(Ball("Normal_Blue_1")->canAcceptInput());
  world.Play(4);
  // By now a lock would have vanished, but an unlock stays because it still holds its ball. Only
  // its end sets the ball free.
  ASSERT_TRUE(Lock("A"));
  Lock("A")->object->Destroy();
  world.Frames();
  EXPECT_TRUE(Ball("Normal_Blue_1")->canAcceptInput()) << "it comes along to the next field";
}

// The second one springs open while the level is won.
TEST_F(Locks, ChangeWhatFallsInWhileTheLevelIsPlayed) {
  OpenWith("Lock A 1 Red 1 -, Lock B 0 Red 1 -", "", R"(,
    "SpawnData": { "Datas": [{ "SpawnGroupDataName": "1" }, { "SpawnGroupDataName": "2" }, { "SpawnGroupDataName": "3" }] },
    "SpawnConditions": { "Datas": [
      { "ConditionTriggerName": "A", "SwapDatas": [{ "ChangeFromSpawnGroupDataName": "1", "ChangeToSpawnGroupDataName": "2" }] },
      { "ConditionTriggerName": "B", "SwapDatas": [{ "ChangeFromSpawnGroupDataName": "2", "ChangeToSpawnGroupDataName": "3" }] }
    ] })");
  // A reference to the live name, so the checks below see each swap without looking it up again.
  auto& group = SpawnPointManager::Instance->object->GetInChildren<SpawnPoint>()->Data.AssignedSpawnGroupDataName;
  Fill("A");
  world.Play(opening);
  EXPECT_EQ(group, "2");
  Fill("B");
  // B is full but not yet open when the state changes. Its swap from 2 to 3 comes due after the
  // win and is left out.
  GameStateManager::Instance->SetGameState(GameState::Win);
  world.Play(opening);
  EXPECT_EQ(group, "2");
}

TEST_F(Locks, GetNothingMoreOnceTheLevelIsWonOrLeft) {
  OpenWith("Lock A 0 Red 9 Normal_Red_1", "Red 0 0");
  // This ball is still flying when the level is won, and the next pops only afterwards. Neither
  // counts, so all 9 are still needed.
  Pop("Red");
  GameStateManager::Instance->SetGameState(GameState::Win);
  Pop("Red");
  world.Play(flight);
  EXPECT_EQ(Lock("A")->AmountLeft(), 9);

  // Balls can fly again once the state is Play, and loading the scene anew must leave no flight
  // behind.
  GameStateManager::Instance->SetGameState(GameState::Play);
  Scenes::Load("LevelCommon").Forget();
  world.Frames(10);
  EXPECT_FALSE(Scenes::Find("LockFlight"));
}

// It may hold what the level still asks for.
TEST_F(Locks, KeepTheLastMoveWaitingUntilTheyAreOpen) {
  OpenWith("Lock A 0 Red 1 Normal_Blue_1", "Blue 0 0");
  Pop("Red");
  while (!Ball("Normal_Blue_1")->canAcceptInput()) {
    // Checked in each frame from the pop on, so there may be no gap between flight and opening in
    // which the game could call the level lost.
    ASSERT_TRUE(InteractionManager::IsAnyInteractionRunning("Lock"));
    world.Frames();
  }
  // The interaction has to be over in the frame in which the ball is free, or the game would go on
  // waiting.
  EXPECT_FALSE(InteractionManager::IsAnyInteractionRunning("Lock"));
}
