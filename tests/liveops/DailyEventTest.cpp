/*
 * Follows the daily event from its plan to the player's gifts. The first tests read plans and ask
 * which event runs at a given time, and check that the plan shipped with the game holds together.
 * The middle ones win progress through NewDailyEventController and look at the stored step, the
 * rest and the gifts owed. The last ones play levels and listen to what these report. Progress is
 * first collected as temporary and counts for the record only once it is saved, and the record
 * belongs to the event that runs by the device clock, so the tests move that clock.
 */
#include "../level/BallKinds.h"
#include "../level/LastLevel.h"
#include "analytics/LevelAnalytics.h"
#include "app/goods/Goods.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "level/core/InGameEvents.h"
#include "level/core/ScoreManager.h"
#include "level/endings/LostItems.h"
#include "level/files/LevelDataHelper.h"
#include "liveops/events/daily/InGameEventTriggerManager.h"
#include "liveops/events/daily/NewDailyEventController.h"

// --- plans
static std::string Day(std::string type, std::string date, int days = 1) {
  // An event has two steps. The first needs 10 and gives 30 coins, the second needs 20 more and
  // gives 50 coins and 30 minutes of unlimited life. The sums in the tests below rest on these
  // numbers.
  return Format(R"({ "eventTypeString": "{0}", "startDateString": "{1}", "eventDurationDays": {2}, "eventSteps": [
                     { "targetAmount": 10, "gift": { "giftClasses": [{ "giftType": 7, "amount": 30 }] } },
                     { "targetAmount": 20, "gift": { "giftClasses": [{ "giftType": 7, "amount": 50 },
                                                                     { "giftType": 15, "amount": 30 }] } }] })",
                type, date, days);
}
static std::string Plan(std::string events) { return R"({ "events": [)" + events + "] }"; }

TEST(DailyEventPlan, SaysWhichEventRuns) {
  TestWorld world;
  // The plan called two fills three days without a hole. The one called gap has nothing on the 2nd
  // and 3rd of January.
  auto red = Day("ballColorRed", "2026-01-01"), moves = Day("remainingMoves", "2026-01-02", 2),
       gap = red + "," + Day("Rocket", "2026-01-04"), two = red + "," + moves;
  using Type = NewEventType;
  struct Case {
    std::string events, time;
    Type type;
    int hoursLeft;
  };
  // A plan repeats when it is over. The plan called two lasts 3 days, and 27 December is 360 days
  // after its start, so its first event runs again, with 18 hours left at 6 o'clock. Before the
  // start the first event counts already: 12 hours to go and 24 of its own make 36. No length or a
  // negative one means no event, while an unknown type or missing steps leave an event that runs
  // but is blank.
  for (auto& [events, time, type, hoursLeft] :
       std::vector<Case>{{two, "2026-01-01T00:00:00Z", Type::ballColorRed, 24},
                         {two, "2026-01-01T23:00:00Z", Type::ballColorRed, 1},
                         {two, "2026-01-02T00:00:00Z", Type::remainingMoves, 48},
                         {two, "2026-01-04T00:00:00Z", Type::ballColorRed, 24},  // it begins anew
                         {two, "2026-12-27T06:00:00Z", Type::ballColorRed, 18},
                         {two, "2025-12-31T12:00:00Z", Type::ballColorRed, 36},  // before the plan begins
                         {red, "2027-05-05T12:00:00Z", Type::ballColorRed, 12},
                         {gap, "2026-01-02T00:00:00Z", Type::blank, 0},
                         {gap, "2026-01-03T23:59:59Z", Type::blank, 0},
                         {gap, "2026-01-04T00:00:00Z", Type::Rocket, 24},
                         {"", "2026-01-01T00:00:00Z", Type::blank, 0},
                         {Day("Rocket", "2026-01-01", 0), "2026-01-01T00:00:00Z", Type::blank, 0},
                         {Day("Rocket", "2026-01-01", -7), "2026-01-01T00:00:00Z", Type::blank, 0},
                         {Day("Rockets", "2026-01-01"), "2026-01-01T00:00:00Z", Type::blank, 24},
                         {R"({ "eventTypeString": "Rocket", "startDateString": "2026-01-01", "eventDurationDays": 1 })",
                          "2026-01-01T00:00:00Z", Type::blank, 24}}) {
    auto plan = FromJson<DailyEventRemoteData>(Plan(events));
    auto now = DateTime::FromText(time);
    auto running = plan.GetEventData(now);
    EXPECT_EQ(running.event ? running.event->EventType() : Type::blank, type) << events << time;
    // Compared in minutes, so that a wrong part of an hour shows too.
    EXPECT_EQ(running.event ? running.TimeLeft(now).TotalMinutes() : 0, 60 * hoursLeft) << events << time;
  }
}

TEST(DailyEventPlan, OfThisBuildNeverGoesOnAsFinished) {
  TestWorld world;
  auto events = FromJson<DailyEventRemoteData>(ReadContent("liveops/events/daily/Plan.json")).events;
  for (std::size_t i = 0; i < events.size(); ++i) {
    auto& event = events[i];
    EXPECT_NE(event.EventType(), NewEventType::blank) << event.eventTypeString;
    // The last event is compared with the first, as the plan starts over. Two neighbours of one
    // type would share their progress, and a player who had finished the first would find the
    // second finished.
    EXPECT_NE(event.EventType(), events[(i + 1) % events.size()].EventType()) << event.eventTypeString;
    // Each event must begin one day after the one before it.
    EXPECT_EQ(event.FirstDay(), events[0].FirstDay() + std::int64_t(i)) << "a day is left out";
    // The last step has to give more than one thing.
    EXPECT_GT(event.eventSteps.back().gift.giftClasses.size(), 1u);
  }
}

static bool HasBalls(int level, std::string_view color) {
  for (auto& group : LevelDataHelper::LoadScriptableLevel(level)->levelInfo.SpawnData.Datas)
    for (auto& entry : group.Entries)
      for (auto& ball : entry.SubTypesWithSliders)
        if (entry.MainType == "Normal" && ball.SubType == color &&
            (ball.Percentage > 0 || entry.SpawnType != SpawnTypeEnum::Percentage))
          return true;
  return false;
}

TEST(DailyEventPlan, OfThisBuildAsksForBallsThatLevelsHave) {
  TestWorld world;
  static constexpr std::string_view color = "ballColor";
  // The loop below stops two levels before this one, so that it asks only for levels that exist.
  const int last = LastLevel();
  for (auto& event : FromJson<DailyEventRemoteData>(ReadContent("liveops/events/daily/Plan.json")).events) {
    if (!event.eventTypeString.starts_with(color)) continue;
    // What follows the prefix is the ball's sub type, so ballColorRed asks for Red.
    auto name = event.eventTypeString.substr(color.size());
    // In any three levels in a row at least one must have the colour, from the level where events
    // open. A player could otherwise be stuck for the day without a way to make progress.
    for (int level = StaticGameVariables::DailyEventOpeningLevel(); level + 2 <= last; ++level)
      EXPECT_TRUE(HasBalls(level, name) || HasBalls(level + 1, name) || HasBalls(level + 2, name)) << name << level;
  }
}

// --- the player's record
static void BeginEvents(TestWorld& world, std::string events) {
  // Noon of the first day, so that 12 hours are left of it. Level 23 is the first where events are
  // open, and the plan must be in place before the manager is loaded.
  DeviceClock::Set(DateTime::FromText("2026-01-01T12:00:00Z"));
  StaticPlayerPref::SetLastOpenedLevel(23);
  world.Call("LocalRemoteConfig.Change dailyEventData '" + Plan(events) + "'");
  world.Load(R"({ "FireEventAndRemoteManager": {} })");
  world.Play(3);
}

struct DailyEvent : testing::Test {
  TestWorld world;
  NewDailyEventController& Event() const { return *NewDailyEventController::Instance; }

  void Begin(std::string events) { BeginEvents(world, events); }
  // As a won level does it: the progress is collected first and then saved. Without the second
  // call it would stay temporary.
  void Win(NewEventType type, int count) {
    Event().TryIncreaseProgress(type, count);
    Event().SaveTempProgress();
  }
  // The progress is what has been gathered within the current step, not the sum of all steps.
  std::string Standing() const {
    auto [progress, step, isViewed] = Event().PlayerData();
    return Format("step {0}: {1}", step, progress);
  }
};

TEST_F(DailyEvent, PaysEachStepOnceAndCarriesTheRestOver) {
  Begin(Day("Rocket", "2026-01-01"));
  std::string reported;
  LevelAnalytics::DailyEventGiftEarned.Add(&Event(), [&](std::string, int passedSteps, GiftAmount gift) {
    reported += Format("{0} after {1}, ", gift.amount, passedSteps);
  });
  // Progress of another type than the event's is dropped, however much it is.
  Win(NewEventType::Bomb, 50);
  EXPECT_EQ(Standing(), "step 0: 0");
  // 8 are short of the 10 of the first step, so nothing is owed yet.
  Win(NewEventType::Rocket, 8);
  EXPECT_EQ(Goods::Owed(Event().Gifts).size(), 0u);
  Win(NewEventType::Rocket, 7);
  // 8 + 7 = 15 pays the first step and leaves 5 for the second.
  EXPECT_EQ(Standing(), "step 1: 5");
  // The temporary copy keeps the old step until ResetTempData, so that the map can show the way
  // from there, with 15 gained.
  EXPECT_EQ(Event().TempLocalData().currentStep, 0) << "the map hasn't shown it";
  EXPECT_EQ(Event().Gain(), 15);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 30);

  Win(NewEventType::Rocket, 40);
  // 5 + 40 = 45 is more than the 20 needed, but there is no third step and the rest is dropped.
  EXPECT_EQ(Standing(), "step 2: 0");
  EXPECT_TRUE(Event().ObjectCanOpen()) << "until the map has shown the end";
  Event().ResetTempData();
  EXPECT_FALSE(Event().ObjectCanOpen());
  // The event is complete, so this adds neither progress nor gifts. The coins stay at 30 + 50 =
  // 80.
  Win(NewEventType::Rocket, 40);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 80);
  EXPECT_EQ(Goods::AmountOwed(GiftType::UnlimitedLife), 30) << "minutes";
  // The second step has two gifts, and each is reported on its own.
  EXPECT_EQ(reported, "30 after 1, 50 after 2, 30 after 2, ");

  // The record outlasts a restart, and loading it must not pay the steps again.
  world.Restart();
  Begin(Day("Rocket", "2026-01-01"));
  EXPECT_EQ(Standing(), "step 2: 0");
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 80);
}

TEST_F(DailyEvent, CountsNothingForTheNextOne) {
  auto three = Day("Rocket", "2026-01-01") + "," + Day("Bomb", "2026-01-02") + "," + Day("Disco", "2026-01-03");
  Begin(three);
  Win(NewEventType::Rocket, 12);
  Event().SetPopupViewed();
  // These 5 are not saved when midnight comes. They were won for the first day and must not count
  // for the second.
  Event().TryIncreaseProgress(NewEventType::Rocket, 5);
  // From noon to midnight, when the second event begins.
  DeviceClock::Pass(TimeSpan::Hours(12));
  EXPECT_EQ(Event().TempProgress(), 0);
  Event().SaveTempProgress();
  EXPECT_EQ(Standing(), "step 0: 0");
  EXPECT_FALSE(Event().PlayerData().hasPopupViewed);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 30) << "won is won";

  DeviceClock::Advance(TimeSpan::Days(-1));
  // 12 won on the first day were 10 for the step and 2 over. That record is still kept, so it is
  // back when the clock is set back.
  EXPECT_EQ(Standing(), "step 1: 2") << "the clock was wrong";
  DeviceClock::Advance(TimeSpan::Days(3));
  // From the start of the 1st it is now the start of the 4th. The plan has three days, so its
  // first event runs again, with a fresh record.
  EXPECT_EQ(Standing(), "step 0: 0") << "the same type again, in the next round of the plan";
}

// Two events of one type in a row count as one for the player, so the step and the rest go over
// midnight with them.
TEST_F(DailyEvent, GoesOnWithTheSameTypeOnTheNextDay) {
  Begin(Day("Rocket", "2026-01-01") + "," + Day("Rocket", "2026-01-02") + "," + Day("Bomb", "2026-01-03"));
  Win(NewEventType::Rocket, 10);
  // Exactly 10 finishes the step and leaves nothing over.
  EXPECT_EQ(Standing(), "step 1: 0") << "that was enough";
  Win(NewEventType::Rocket, 2);
  DeviceClock::Pass(TimeSpan::Days(1));
  EXPECT_EQ(Standing(), "step 1: 2");
}

TEST_F(DailyEvent, IsExplainedOnce) {
  Begin(Day("Rocket", "2026-01-01"));
  EXPECT_FALSE(Event().PlayerData().hasPopupViewed);
  Event().SetPopupViewed();
  world.Restart();
  // The record is read again after the restart, so the popup stays viewed.
  Begin(Day("Rocket", "2026-01-01"));
  EXPECT_TRUE(Event().PlayerData().hasPopupViewed);
}

TEST_F(DailyEvent, SaysWhatALostLevelCosts) {
  Begin(Day("ballColorRed", "2026-01-01"));
  Event().TryIncreaseProgress(NewEventType::ballColorRed, 5);
  EXPECT_EQ(LostItems::InDailyEvent.Ask().TempProgress, 5);
  EXPECT_TRUE(LostItems::InDailyEvent.Ask().isCounted);
  // The level is lost and its progress with it. The save that follows finds nothing to add.
  LostItems::ResetDailyEvent.Raise();
  EXPECT_EQ(LostItems::InDailyEvent.Ask().TempProgress, 0);
  Event().SaveTempProgress();
  EXPECT_EQ(Standing(), "step 0: 0");
}

TEST_F(DailyEvent, IsOpenFromItsLevelOn) {
  Begin(Day("Rocket", "2026-01-01"));
  EXPECT_TRUE(Event().IsEventAvailable());
  // One level below the opening level. Progress is then refused as well, not just hidden.
  StaticPlayerPref::SetLastOpenedLevel(22);
  EXPECT_FALSE(Event().IsEventAvailable());
  EXPECT_FALSE(Event().TryIncreaseProgress(NewEventType::Rocket, 1));
}

TEST_F(DailyEvent, IsntThereWithoutAPlanThatCanBeRead) {
  // No text, broken text, a plan without events and events without content. Each must leave the
  // game without an event, and the calls below must still work.
  for (auto* plan : {"", "{ damaged", "{}", R"({ "events": [{}, {}] })"}) {
    world.Restart();
    // Far enough for events, so that only the plan can be the reason why there is none.
    StaticPlayerPref::SetLastOpenedLevel(30);
    world.Call("LocalRemoteConfig.Change dailyEventData '" + std::string(plan) + "'");
    world.Load(R"({ "FireEventAndRemoteManager": {} })");
    world.Play(3);
    EXPECT_FALSE(Event().IsEventAvailable()) << plan;
    EXPECT_FALSE(Event().ObjectCanOpen()) << plan;
    Win(NewEventType::Rocket, 1);
    EXPECT_EQ(Event().RemainingTime().ticks, 0) << plan;
  }
}

// --- what levels tell
template <class Level> struct Heard : Level {
  std::string heard;
  // The base is built before this member, so its world and the controller in it are there when the
  // listener is added. The names are gathered in the order in which they come.
  Connection hear = InGameEventTriggerManager::Happened.Add(
      &*NewDailyEventController::Instance, [this](NewEventType type, Vector2) { heard += NameOf(type) + " "; });
};
using EventsInLevel = Heard<OpenLevel>;
using EventsOfSpecialBalls = Heard<BallKinds>;

TEST_F(EventsInLevel, HearOfBallsWhileANewLevelIsPlayed) {
  Open("Red 0 0, Red 1 0, Blue 0 2, Blue 1 2, Green 0 4, Green 1 4");
  Tap(0, 0);
  world.Play(1);
  EXPECT_EQ(heard, "ballColorRed ballColorRed ");
  // Level 1 now counts as won, so the same level is a replay and its balls tell nothing.
  StaticPlayerPref::SetLastOpenedLevel(1);
  Tap(0, 2);
  world.Play(1);
  EXPECT_EQ(heard, "ballColorRed ballColorRed ") << "it was won before";
  StaticPlayerPref::SetLastOpenedLevel(0);
  // After the win, balls that are destroyed don't count as the player's. What is raised by name
  // still gets through, as the bonus needs it.
  GameStateManager::Instance->SetGameState(GameState::Win);
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex) ball->Destroy();
  world.Play(1);
  InGameEvents::Happened.Raise("remainingMoves", {});
  EXPECT_EQ(heard, "ballColorRed ballColorRed remainingMoves ");
}

TEST_F(EventsOfSpecialBalls, ComeWhenThePlayerMakesThem) {
  float x = 0;
  // The balls stand 3 apart, from x = 3 on. The five of them give four events: DiscoDisco counts
  // as a Disco too, and no event bears the name of CrossRocket or BombBomb.
  for (auto* ball : {"Rocket", "CrossRocket", "Bomb", "BombBomb", "DiscoDisco"}) Put(ball, "Normal", {x += 3, 0});
  world.Frames();
  EXPECT_EQ(heard, "Rocket Bomb Disco DiscoDisco ");
}

TEST_F(EventsInLevel, HearWhatAWinIsWorth) {
  Open("Red 0 0");
  GameRelevantDatas::Instance->SetMoveAmount(2);
  GameStateManager::Instance->SetGameState(GameState::Win);
  GameLooperManager::Instance->StartWinActions();
  // One event for each of the 2 moves left, after the one for a win at the first try.
  EXPECT_EQ(heard, "firstTry remainingMoves remainingMoves ");
}

TEST_F(EventsInLevel, GiveThePlayerAtOnceWhatTheBonusEarns) {
  BeginEvents(world, Day("threeStars", "2026-01-01"));
  Open("Red 0 0");
  GameStateManager::Instance->SetGameState(GameState::Win);
  InGameEvents::Happened.Raise("threeStars", {});
  // Nobody saves here. Once the game is won, progress goes straight into the record.
  EXPECT_EQ(NewDailyEventController::Instance->PlayerData().currentProgress, 1);
}

TEST_F(EventsInLevel, HearOfAThirdStarThatIsStoredBeforeTheBonusEarnsIt) {
  for (int starsBefore : {1, 3}) {
    // Both passes share the listener, so what the first one heard must be cleared.
    heard = "";
    LevelStarController::Instance->UpdateLevelStar(1, starsBefore);
    StaticPlayerPref::SetLastOpenedLevel(1);
    Open("Red 0 0");
    auto score = ScoreManager::Instance;
    score->AddScore(2990);
    // The score is still 2990 here. The bonus is reckoned ahead, and the third star it will bring
    // is told at once.
    score->PreCalculateGameScore();
    // A level that had three stars before doesn't earn them again, so nothing is told.
    std::string once = starsBefore == 3 ? "" : "threeStars ";
    EXPECT_EQ(heard, once) << "the game may be closed during the bonus";
    score->AddScore(500);
    score->SetStarForCurrentLevel();
    // When the star is really set after the bonus, it must not be told a second time.
    EXPECT_EQ(heard, once);
  }
}

TEST_F(DailyEvent, GoesWhereTestersPutIt) {
  Begin(Day("ballColorRed", "2026-01-01"));
  Event().AddProgress(12);  // it pays like a won level
  // 12 pays the first step, which needs 10, and carries 2 over.
  EXPECT_EQ(Standing(), "step 1: 2");
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 30);
  Event().SetStep(0);  // there is no way back,
  EXPECT_EQ(Standing(), "step 1: 2");
  Event().ResetData();  // but to the beginning
  EXPECT_EQ(Standing(), "step 0: 0");
  // The type is put in place of the one in the plan, so now red balls are ignored and rockets
  // count, from the beginning.
  Event().SetEventType(NewEventType::Rocket);
  Win(NewEventType::ballColorRed, 5);
  Win(NewEventType::Rocket, 3);
  EXPECT_EQ(Standing(), "step 0: 3");
  // The event has two steps, so 7 lies past the end and counts as complete.
  Event().SetStep(7);
  EXPECT_TRUE(Event().IsCurrentEventCompleted());
  Event().AddProgress(5);
  // Still the 30 from the start: neither the jump to the end nor progress after it pays anything.
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 30);
}
