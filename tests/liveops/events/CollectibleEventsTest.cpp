/*
 * Publishes events as remote values, pops balls and checks that each reached milestone is paid
 * once, also over restarts, wrong clocks and saves of older versions. The usual path is Publish,
 * Start, Pop, Pay: Start fetches the values and builds the manager, Pop counts, and Pay runs the
 * manager's payment. Counts and paid marks are saved, so Restart goes on with them. The last test
 * uses the BallKinds fixture to count real balls in a level.
 */
#include "../../foundation/NetworkTime.h"
#include "../../level/BallKinds.h"
#include "app/goods/Goods.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameStateManager.h"
#include "liveops/events/collectible/InGameEventsManager.h"
#include "platform/remote/RemoteConfig.h"

static CollectiblesData Popped(NormalBallType color) {
  CollectiblesData ball;
  ball.BallType = BallType::Normal;
  ball.NormalBallType = color;
  return ball;
}

// Red balls for two days from 18 December, 11:00 on. Milestones at 10 and 20 pay 50 and 100 coins.
static EventRemoteData RedBalls() {
  EventRemoteData event;
  event.EventName = "Apples";
  // The start is sent as text in Unix seconds, and the duration below as seconds: 172800 are 48
  // hours, so the event ends on 20 December at 11:00.
  event.StartDateString = std::to_string(DateTime::FromText("2026-12-18T11:00:00Z").UnixSeconds());
  event.EventTimeString = "172800";
  event.EventMaxLevel = {20};
  event.EventCollectibleTypesList.CollectiblesDataList = {Popped(NormalBallType::Red)};
  RewardsPerMilestoneList rewards;
  // NoReward stands beside the coins with an amount of 1 and must add nothing to the 100.
  rewards.RewardsPerMileStoneList = {{{EventRewards::Coin}, {50}},
                                     {{EventRewards::Coin, EventRewards::NoReward}, {100, 1}}};
  event.EventCollectibleRewardsByConcepts.Concepts = {rewards};
  return event;
}

struct CollectibleEvents : testing::Test {
  TestWorld world;
  // One hour after the event began, so 47 of its 48 hours are left.
  CollectibleEvents() { DeviceClock::Set(DateTime::FromText("2026-12-18T12:00:00Z")); }

  void Publish(int number, const EventRemoteData& event) {
    world.Call(Format("LocalRemoteConfig.Change Event{0} '{1}'", number, ToJson(event)));
  }
  // The order matters: the count and the events must be published before the fetch, the fetch
  // needs the played second to finish, and its values count after Activate. The manager reads them
  // last.
  Ref<InGameEventsManager> Start(int count = 1) {
    world.Call(Format("LocalRemoteConfig.Change EventCount {0}", count));
    RemoteConfig::Instance->Fetch(5).Forget();
    world.Play(1);
    RemoteConfig::Instance->Activate();
    auto manager = world.Load<InGameEventsManager>(R"({ "InGameEventsManager": {} })");
    world.Frames();
    manager->LoadEventsFromFirebase();
    return manager;
  }
  // Published values and saved progress stay, so nothing has to be published again.
  Ref<InGameEventsManager> Restart() {
    world.Restart();
    return Start();
  }
  void Pop(int count, NormalBallType color = NormalBallType::Red) {
    while (count-- > 0) InGameEventsManager::Instance->CheckAndAddEventCollectibles(Popped(color), {}, {});
    world.Frames();
  }
  void Pay() {
    auto manager = InGameEventsManager::Instance;
    manager->Run(manager->CheckForCompletedCollectibles());
    world.Frames(3);
  }
  // Adds the coins already given to those still owed, so a test needn't care how far the handing
  // over has come.
  static int Coins() { return Storage::Get("coinTotal", 0) + Goods::AmountOwed(GiftType::Coin); }
};

TEST_F(CollectibleEvents, PayEachMilestoneOnce) {
  Publish(1, RedBalls());
  auto manager = Start();
  int before = Coins();
  // Nine red balls are one short of the first milestone, and the five blue ones must not fill the
  // gap.
  Pop(9);
  Pop(5, NormalBallType::Blue);
  Pay();
  EXPECT_EQ(Coins(), before);
  Pop(1);
  Pay();
  EXPECT_EQ(Coins(), before + 50);
  // 10 and 15 would be 25, but the count stops at the last milestone, 20.
  Pop(15);
  EXPECT_EQ(manager->Events["Event1"].Count(), 20) << "no more count";
  EXPECT_FALSE(manager->Events["Event1"].IsEventDone()) << "the second is to be paid";
  Pay();
  Pay();
  EXPECT_EQ(Coins(), before + 150);
  manager = Restart();
  Pay();
  EXPECT_EQ(Coins(), before + 150);
  EXPECT_TRUE(manager->Events["Event1"].IsEventDone());
}

// The goods are owed, the milestones not yet marked.
TEST_F(CollectibleEvents, PayOnceWhenTheGameIsClosedInBetween) {
  Publish(1, RedBalls());
  auto& event = Start()->Events["Event1"];
  int before = Coins();
  Pop(20);
  // Does the first half of a payment by hand: the goods of both milestones, 50 and 100, are
  // written down, but no milestone is marked. The restart has to settle this debt, so that the
  // later Pay doesn't give the 150 again.
  Goods::OweUntilSettled("Collectible event " + event.NameOfReached(), event.GetCompletedCollectibles(0));
  Restart();
  EXPECT_TRUE(Goods::Unsettled("").empty()) << "or nobody would give them";
  Pay();
  EXPECT_EQ(Coins(), before + 150);
}

TEST_F(CollectibleEvents, PayWhatWasReachedBeforeTheirEndAndStayAway) {
  Publish(1, RedBalls());
  Start();
  int before = Coins();
  Pop(12);
  // It is now 21 December, a day after the end. The 12 balls reached the first milestone, but it
  // wasn't paid yet.
  DeviceClock::Advance(TimeSpan::Days(3));
  auto manager = Restart();
  EXPECT_EQ(manager->Events.Count(), 1u) << "without the network's time the clock may be ahead";
  // With the network's time the end is certain: CheckEvents pays the 50 and then removes the
  // event.
  KnowNetworkTime(world);
  manager->CheckEvents();
  EXPECT_EQ(Coins(), before + 50);
  EXPECT_TRUE(manager->Events.IsEmpty());
}

TEST_F(CollectibleEvents, LoseNothingToAClockThatIsAheadForOneStart) {
  Publish(1, RedBalls());
  Start();
  int before = Coins();
  Pop(12);
  Pay();
  // Both rounds start with a clock three days ahead. In the first the network gives the right
  // time, in the second no time is known; in neither may the event or its count of 12 be dropped.
  // The clock is set back at the end of each round.
  for (bool isNetworkKnown : {true, false}) {
    world.Restart();
    DeviceClock::Advance(TimeSpan::Days(3));
    if (isNetworkKnown) KnowNetworkTime(world).SetMockUtcNow(DeviceClock::UtcNow() - TimeSpan::Days(3));
    Start()->CheckEvents();
    Pay();
    DeviceClock::Advance(TimeSpan::Days(-3));
  }
  auto manager = Restart();
  EXPECT_EQ(manager->Events["Event1"].Count(), 12);
  EXPECT_TRUE(manager->Events["Event1"].IsLive());
  // 12 and 8 make 20, so the second milestone adds its 100 to the 50 paid before.
  Pop(8);
  Pay();
  EXPECT_EQ(Coins(), before + 150);
}

TEST_F(CollectibleEvents, MakeRoomForTheNextOfTheirKeyAlsoWithoutTheNetworksTime) {
  Publish(1, RedBalls());
  Start();
  Pop(12);
  DeviceClock::Advance(TimeSpan::Days(3));
  // The new event has the same key but starts when the old one ends. A later start is enough to
  // replace the old event and begin at 0, even though its end isn't confirmed by the network.
  auto next = RedBalls();
  next.StartDateString = std::to_string(DateTime::FromText("2026-12-20T11:00:00Z").UnixSeconds());
  Publish(1, next);
  EXPECT_EQ(Restart()->Events["Event1"].Count(), 0);
}

TEST_F(CollectibleEvents, PayWhatThisVersionKnowsOfTheirGifts) {
  auto event = RedBalls();
  auto& first = event.EventCollectibleRewardsByConcepts.Concepts[0].RewardsPerMileStoneList[0];
  // 99 is a gift that this version doesn't know. It is passed over, and the coins beside it keep
  // their own amount, 50.
  first.EventRewards = {EventRewards(99), EventRewards::Coin};
  first.EventRewardsAmount = {1, 50};
  Publish(1, event);
  // The count comes from the server and may be huge; loading must still finish, with the one event
  // that exists.
  Start(2'000'000'000);
  int before = Coins();
  Pop(10);
  Pay();
  EXPECT_EQ(Coins(), before + 50);
}

TEST_F(CollectibleEvents, ComeByTheirKeysAndTimes) {
  Publish(1, RedBalls());
  auto later = RedBalls();
  later.StartDateString = std::to_string(DateTime::FromText("2026-12-20T00:00:00Z").UnixSeconds());
  Publish(3, later);
  auto timeless = RedBalls();
  timeless.StartDateString = "soon";
  Publish(4, timeless);
  // Of the keys 1 to 4, the second was not published and the fourth has an unreadable start, so
  // two events remain.
  auto manager = Start(4);
  Pop(3);
  // Loading again must keep the 3 balls already counted.
  manager->LoadEventsFromFirebase();
  EXPECT_EQ(manager->Events.Count(), 2u);
  EXPECT_EQ(manager->Events["Event1"].Count(), 3) << "the same event isn't a new one";
  EXPECT_EQ(manager->Events["Event3"].Count(), 0) << "it hasn't begun";
  EXPECT_NEAR(manager->Events["Event1"].GetLeftoverTime().TotalMinutes(), 47 * 60, 1);
}

TEST_F(CollectibleEvents, ReadWhatOlderVersionsSaved) {
  auto start = RedBalls().StartDateString;
  // This save has no counts for its two kinds of ball, and its list of paid marks is shorter than
  // that of the milestones. Missing counts become 0, and a milestone without a mark is unpaid: the
  // first ball reaches the paid one at 1, the second the open one at 2.
  Files::Write("Events.txt", R"({ "EventSaveDataList": [{
    "EventName": "Event1", "EventTimeString": "172800", "EventMaxLevel": [5, 5], "EventCurrentLevel": [],
    "EventCollectibleTypesList": { "CollectiblesDataList": [{ "BallType": 1, "NormalBallType": 1 }, { "BallType": 5 }] },
    "EventCollectibleMilestonesList": { "MilestonesPerCollectibleList": [
      { "MilestoneList": [1, 2], "MilesoneStatusList": [true] }
    ] },
    "StartDateString": ")" + start +
                                 R"("}] })");
  // With a count of 0 nothing comes from the remote values, so the event must be the saved one.
  auto& event = Start(0)->Events["Event1"];
  EXPECT_EQ(event.EventCurrentLevel, (std::vector<int>{0, 0}));
  Pop(1);
  EXPECT_FALSE(event.CheckForCompletedCollectibles()) << "that one was paid";
  Pop(1);
  EXPECT_TRUE(event.CheckForCompletedCollectibles());
}

// --- in a level
TEST_F(BallKinds, CountForEventsThatNameThem) {
  DeviceClock::Set(DateTime::FromText("2026-12-18T12:00:00Z"));
  auto manager = Object::Create("Events")->Add<InGameEventsManager>();
  // Each row becomes one entry of the event, and the last number is what it should have counted at
  // the end. Bomb gets 2, as BombBomb counts as a bomb, too. No rocket is put down and the mission
  // ball isn't popped, so the last two stay at 0.
  struct {
    BallType type;
    int kind;
    EventCondition condition;
    int count;
  } const cases[]{{BallType::Normal, int(NormalBallType::Red), EventCondition::Destroyed, 1},
                  {BallType::Obstacle, int(ObstacleBallType::Rock), EventCondition::Destroyed, 1},
                  {BallType::Special, int(SpecialBallType::Bomb), EventCondition::Created, 2},
                  {BallType::Special, int(SpecialBallType::CrossRocket), EventCondition::Created, 1},
                  {BallType::Special, int(SpecialBallType::Disco), EventCondition::Created, 1},
                  {BallType::Mission, int(MissionBallType::Collect), EventCondition::Created, 1},
                  {BallType::Special, int(SpecialBallType::Rocket), EventCondition::Created, 0},
                  {BallType::Mission, int(MissionBallType::Collect), EventCondition::Destroyed, 0}};
  auto event = RedBalls();
  auto& named = event.EventCollectibleTypesList.CollectiblesDataList;
  named.clear();
  for (auto& each : cases) {
    CollectiblesData ball;
    ball.BallType = each.type;
    if (each.type == BallType::Normal) ball.NormalBallType = NormalBallType(each.kind);
    if (each.type == BallType::Obstacle) ball.ObstacleBallType = ObstacleBallType(each.kind);
    if (each.type == BallType::Special) ball.SpecialBallType = SpecialBallType(each.kind);
    if (each.type == BallType::Mission) ball.MissionBallType = MissionBallType(each.kind);
    ball.eventCondition = each.condition;
    named.push_back(ball);
  }
  // A limit well above the expected counts, so that reaching it can't hide a ball counted too
  // often.
  event.EventMaxLevel.assign(named.size(), 9);
  manager->Begin("Event1", event);

  float x = -6;
  std::vector<Ref<BallBase>> balls;
  for (auto [mainType, subType] : {std::pair("Normal", "Red"),
                                   {"Normal", "Red"},
                                   {"Normal", "Blue"},
                                   {"Rock", "Rock"},
                                   {"Bomb", "Normal"},
                                   {"BombBomb", "Normal"},
                                   {"CrossRocket", "Normal"},
                                   {"Disco", "Blue"},
                                   {"MissionCollect", "Carrot"}})
    balls.push_back(Put(mainType, subType, {x += 1.5f, 3}));
  world.Frames(3);
  // Of the two red balls one is just removed and one explodes, which gives the count of 1.
  balls[0]->Destroy();  // it hasn't popped
  for (int popped : {1, 2, 3}) balls[popped]->Explode();
  world.Frames(3);

  // Makes a bomb and pops a red ball, which would raise two counts if they were taken. It runs
  // twice, each time with another reason not to count.
  auto putAndPop = [&] {
    Put("Bomb", "Normal", {x += 1.5f, 3});
    auto ball = Put("Normal", "Red", {0, 6});
    world.Frames(3);
    ball->Explode();
    world.Frames(3);
  };
  StaticPlayerPref::SetLastOpenedLevel(1);  // who plays it again collects nothing
  putAndPop();
  // Set back first, so that in the second run the won state alone keeps the balls from counting.
  StaticPlayerPref::SetLastOpenedLevel(0);
  GameStateManager::Instance->SetGameState(GameState::Win);  // nor does the bonus
  putAndPop();

  auto& counts = manager->Events["Event1"].EventCurrentLevel;
  // Counts stand in the order of the named balls, so index i belongs to row i of the cases.
  for (std::size_t i = 0; i < named.size(); ++i) EXPECT_EQ(counts[i], cases[i].count) << i;
}
