/*
 * Each test builds a small scene in a TestWorld, plays some frames and compares the log with the
 * exact lines expected. The components at the top mostly just log, so their hooks, routines and
 * tasks leave a trace whose order can be checked. News() hands out what was logged since it was
 * last called, which is why it is often called just to drop the lines of the setup. The tests
 * cover hooks, events, frame order, the lifetime of coroutines, singletons, and data read into or
 * written from described classes.
 */
#include "engine/Scenes.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/Tween.h"
#include "engine/world/World.h"

class Witness : public Component {
 public:
  std::string Name;
  int Data = 0;
  void OnAwake() override { Log::Info("{0} awake", Name); }
  void OnEnabled() override { Log::Info("{0} enabled", Name); }
  void OnStart() override { Log::Info("{0} start {1}", Name, Data); }
  void OnDisabled() override { Log::Info("{0} disabled", Name); }
  void OnDestroyed() override { Log::Info("{0} destroyed", Name); }
  Routine Count(int to) {
    for (int i = 1; i <= to; ++i) {
      co_await NextFrame();
      Log::Info("{0} {1}", Name, i);
    }
  }
  // Data is read after the wait, so the answer is the value it has then, not the one at the call.
  Task<int> Answer() {
    co_await Seconds(0.1f);
    Log::Info("{0} answers", Name);
    co_return Data;
  }
  Routine Receive(Task<int> task) {
    int number = co_await task;
    Log::Info("{0} has {1}", Name, number);
  }
  Routine WaitFor(Running other) {
    co_await other;
    Log::Info("{0} goes on", Name);
  }
  // StopRoutines() doesn't cut off the routine that calls it: it runs on to its next co_await and
  // is dropped there. The destructor of the local shows in the log when that happens.
  Routine StopItself() {
    struct Leaving {
      ~Leaving() { Log::Info("its locals go"); }
    } leaving;
    co_await NextFrame();
    StopRoutines();
    Log::Info("{0} runs on", Name);
    co_await NextFrame();
    Log::Info("{0} should be gone", Name);
  }
  // The condition captures this, so it may be asked only while the component exists. Each asking
  // is counted, which lets a test prove that the asking has ended.
  Condition HasData() {
    return Until([this] {
      ++timesAsked;
      return Data > 0;
    });
  }
  Routine ExpectData() {
    co_await HasData();
    Log::Info("{0} has {1}", Name, Data);
  }
  Task<int> FirstData() {
    co_await HasData();
    co_return Data;
  }
  // The object goes while its own routine is still running. From there on the routine touches no
  // member: both texts are literals, not Name, which would be gone with the component.
  Routine DestroyItself() {
    struct Leaving {
      ~Leaving() { Log::Info("its locals go"); }
    } leaving;
    co_await NextFrame();
    object->DestroyNow();
    co_await NextFrame();
    Log::Info("its locals should be gone");
  }
  // Uses an empty Ref on purpose. The wait before it makes the error arise inside a frame, not in
  // the call to Run.
  Routine Bad() {
    Ref<Witness> none;
    co_await NextFrame();
    none->Data = 1;
  }

  // Static, so that it can still be read once the component that counted is destroyed.
  static inline int timesAsked = 0;

 private:
  int secret = 7;
};
DESCRIBE(Witness, Name, Data, secret)
class Clockwork : public Component {
 public:
  void OnFixedStep() override { Log::Info("step"); }
  void OnUpdate() override { Log::Info("update"); }
  void OnLateUpdate() override { Log::Info("late update"); }
  void OnPause(bool isPaused) override { Log::Info("paused: {0}", isPaused); }
  void OnFocus(bool hasFocus) override { Log::Info("focus: {0}", hasFocus); }
  void OnQuit() override { Log::Info("quit"); }
  // Both parameters are taken by value, so they live in the coroutine and outlast the arguments of
  // the call.
  Routine TellAfter(Wait wait, std::string what) {
    co_await wait;
    Log::Info(what);
  }
};
DESCRIBE(Clockwork)
class Boss : public SceneSingleton<Boss> {};
DESCRIBE(Boss)
class King : public LastingSingleton<King> {};
DESCRIBE(King)

struct ICounts {
  virtual ~ICounts() = default;
  virtual int Total() const = 0;
};
// With ICounts as the first base, the Component part doesn't usually start at the address of the
// Purse, so a lookup by either type has to convert the pointer properly.
class Purse : public ICounts, public Component {  // an interface before the component
 public:
  OrderedMap<std::string, int> Coins;
  Ref<ICounts> Other;
  Layers LayerToCheck;
  Curve Flight;
  // Adds the coins of Other, which may in turn ask its own Other, so a chain of them has to end
  // somewhere. An empty Other counts as 0.
  int Total() const override {
    int sum = 0;
    for (auto& [name, n] : Coins) sum += n;
    return sum + (Other ? Other->Total() : 0);
  }
  void Add(std::string name, int n) { Coins[name] += n; }
};
DESCRIBE(Purse, LayerToCheck, Flight, Coins, Other, Total, Add)

struct Stamped {
  std::string timestamp;
  int time = 0;
};
struct Letter : Stamped {
  std::vector<std::string> helperIds;
  std::set<std::string> helpers;  // written as helperIds
  // The set decides what is written: whatever stood in helperIds is replaced, in sorted order, so
  // {"b", "a"} becomes ["a","b"].
  void BeforeWriting() { helperIds.assign(helpers.begin(), helpers.end()); }
  void AfterReading() { helpers = {helperIds.begin(), helperIds.end()}; }
};
DESCRIBE(Stamped, timestamp, time)
DESCRIBE(Letter, helperIds, BeforeWriting, AfterReading)
enum class Mood { Unknown = -1, Calm, Wild = 7 };
static Stored<int> coinTotal{"coinTotal"};
static int shown = 0;
// Has to stand below coinTotal and shown: statics of one file are initialized in the order of
// their definitions, and this one uses both.
static auto showCoins = coinTotal.Changed().Always([](int coins) { shown = coins; });

struct Promises : testing::Test {
  TestWorld world;
  std::string News() { return world.News(); }
  // The name is pasted into the JSON as it is, so it must not contain quotes or backslashes.
  Ref<Witness> Make(std::string name) { return world.Load<Witness>("{ \"Witness\": { \"Name\": \"" + name + "\" } }"); }
};

TEST_F(Promises, HooksComeInOrderAndDataBeforeStart) {
  auto a = world.Load<Witness>(
      R"({ "Witness": { "Name": "a" }, "children": [{ "active": false, "Witness": { "Name": "b" } }, { "Witness": { "Name": "c" } }] })");
  // All awake before the first is enabled. The hidden b stays silent, and no start comes before
  // the next frame, which leaves time to set Data to 5.
  EXPECT_EQ(News(), "a awake\nc awake\na enabled\nc enabled\n");
  a->Data = 5;
  world.Frames();
  EXPECT_EQ(News(), "a start 5\nc start 0\n");
  // Switching a off and on again repeats only disabled and enabled. For b it is the first time, so
  // it also wakes and then starts in the next frame.
  a->object->SetActive(false), a->object->SetActive(true), a->object->Child(0)->SetActive(true);
  world.Frames();
  EXPECT_EQ(News(), "a disabled\nc disabled\na enabled\nc enabled\nb awake\nb enabled\nb start 0\n");
  EXPECT_EQ(world.Read("Witness.secret"), "7");
  // Destroy() waits for the frame, hence the empty log right after it. Then the whole tree is
  // disabled before the first of it is destroyed.
  a->object->Destroy();
  EXPECT_EQ(News(), "");
  world.Frames();
  EXPECT_FALSE(a);
  EXPECT_EQ(News(), "a disabled\nb disabled\nc disabled\na destroyed\nb destroyed\nc destroyed\n");
}

TEST_F(Promises, ConnectionsEndWithWhatMadeThem) {
  Event<void(int)> event;
  auto a = Make("a"), b = Make("b");
  int sum = 0, line = 0;
  auto fails = [&](int n) {
    sum += n;
    throw std::runtime_error("oops");
  };
  // The assignment must stay on the line of the Add, because the log names the place where the
  // handler was added.
  event.Add(a.Get(), fails), line = __LINE__;
  event.Add(b.Get(), [&](int n) {
    sum += 10 * n;
    event.Add(b.Get(), [&](int) { sum += 1000; });
  });
  News();
  // Gives 1 + 10 = 11: the error of the first handler doesn't keep the second from running. The
  // next raise, without a, adds 10 and 1000 from the handler added here, which makes 1021.
  event.Raise(1);
  EXPECT_EQ(sum, 11) << "added while raised: from the next raise on";
  EXPECT_EQ(News(), Format("Event handler of {0}:{1}: oops\n", __FILE__, line));
  a->object->DestroyNow();
  event.Raise(1);
  EXPECT_EQ(sum, 1021);
  // Removing by owner takes all that b added, including what its handler added during the raises.
  // Removing by the returned handle, as below, takes just that one.
  event.Remove(b.Get());
  EXPECT_TRUE(event.IsEmpty());

  int calls = 0;
  auto count = [&](int) { ++calls; };
  auto first = event.Add(b.Get(), count);
  event.Add(b.Get(), count);
  event.Raise(1);
  EXPECT_EQ(calls, 2) << "added twice, called twice";
  event.Remove(first);
  event.Raise(1);
  EXPECT_EQ(calls, 3);
}

TEST_F(Promises, AHandlerMayDestroyTheEvent) {
  auto event = std::make_unique<Event<>>();
  std::string heard;
  // The first call raises again from within, and that inner call destroys the event. Both calls
  // then still read own, which lives in the handler itself, so a running handler has to outlast
  // its event. The second handler isn't reached in either raise.
  event->Always([&heard, &event, own = std::string("still there; ")] {
    if (heard.empty()) {
      heard = "raised within; ";
      event->Raise();
    } else {
      event.reset();
    }
    heard += own;
  });
  event->Always([&] { heard += "the event is gone"; });
  auto* raised = event.get();
  raised->Raise();
  EXPECT_EQ(heard, "raised within; still there; still there; ");
}

TEST_F(Promises, AQuestionHasOneAnswerForGood) {
  Event<int()> question;
  auto first = question.Always([] { return 1; });
  EXPECT_THROW(question.Always([] { return 2; }), std::logic_error);
  EXPECT_EQ(question.Ask(), 1);
  {
    // An answer with an owner is accepted beside the standing one and goes before it. It ends with
    // the owner at the closing brace, so that after Remove(first) a new answer can be given.
    Entity owner;
    question.Add(&owner, [] { return 3; });
    EXPECT_EQ(question.Ask(), 3);
  }
  question.Remove(first);
  question.Always([] { return 4; });
  EXPECT_EQ(question.Ask(), 4);

  Event<> news;
  for (int i = 0; i < 2; ++i) EXPECT_NO_THROW(news.Always([] {}));
}

TEST_F(Promises, AFrameKeepsItsOrder) {
  auto clock = world.Load<Clockwork>(R"({ "Clockwork": {} })");
  world.Frames(), News();
  // The end of the frame is asked for first, to show that the order comes from the parts of the
  // frame and not from the order of the calls.
  clock->Run(clock->TellAfter(EndOfFrame(), "end of frame"));
  clock->Run(clock->TellAfter(NextFrame(), "routine"));
  Tween::Value(clock->object, 0, 1, 0.02f, [](float) { Log::Info("tween"); });
  world.Frames();
  EXPECT_EQ(News(), "step\nupdate\nroutine\ntween\nlate update\nend of frame\n");

  Time::SetScale(0), world.Frames();
  EXPECT_EQ(News(), "update\nlate update\n") << "no step without time";
  // Fifty times the usual time still brings only four steps.
  Time::SetScale(50), world.Frames();
  EXPECT_EQ(News(), "step\nstep\nstep\nstep\nupdate\nlate update\n") << "few, however slow the frame was";

  World::Now().Pause(true), World::Now().Focus(true), World::Now().Quit();
  EXPECT_EQ(News(), "paused: True\nfocus: True\nquit\n");
  clock->SetEnabled(false), World::Now().Quit();
  EXPECT_EQ(News(), "");
}

static Task<> TellTask() {
  co_await NextFrame();
  Log::Info("task");
}
TEST_F(Promises, AwayOnlyTasksGoOn) {
  auto clock = world.Load<Clockwork>(R"({ "Clockwork": {} })");
  world.Frames(), News();
  clock->Run(clock->TellAfter(NextFrame(), "routine"));
  TellTask().Forget();
  // Frames played while away move tasks on, but neither hooks nor routines. The routine goes on in
  // the next ordinary frame.
  for (int frame = 0; frame < 3; ++frame) World::Now().FrameAway(0.02f);
  EXPECT_EQ(News(), "task\n");
  world.Frames();
  EXPECT_EQ(News(), "step\nupdate\nroutine\nlate update\n");
}

TEST_F(Promises, ThingsAreFoundAndGoWhenTheyShould) {
  auto tree = world.Load(R"({ "name": "Tree", "children": [{ "name": "Branch", "tag": "Wood", "active": false,
                              "children": [{ "name": "Nest", "Purse": { "Coins": { "egg": 2 } } }] }] })");
  auto nest = tree->Child("Branch/Nest");
  ASSERT_TRUE(nest);
  EXPECT_EQ(tree->GetInChildren<ICounts>()->Total(), 2) << "by an interface, though it is hidden";
  EXPECT_EQ(nest->GetInParents<Purse>(), nest->Get<Purse>());
  EXPECT_EQ(Scenes::Find("Nest"), nest);
  EXPECT_EQ(Scenes::FindByTag("Wood"), std::vector{tree->Child(-1)});

  int id = nest->Id();
  EXPECT_LT(id, 0);
  // Counted in game time: after 0.04 seconds the object is still there, after 0.08 it is gone.
  nest->Destroy(0.05f);
  world.Play(0.04f);
  EXPECT_TRUE(nest);
  world.Play(0.04f);
  EXPECT_FALSE(nest);
  EXPECT_LT(Object::Create("Egg")->Id(), id) << "no number comes twice";
}

TEST_F(Promises, RoutinesEndWithTheirHostAndWithTheirObject) {
  auto a = Make("a"), host = Make("host");
  world.Frames(), News();
  // The routine belongs to a but runs on host, and the end of either one ends it.
  host->Run(a->Count(9));
  world.Frames(2);
  EXPECT_EQ(News(), "a 1\na 2\n");
  a->object->DestroyNow(), News();
  world.Frames(3);
  EXPECT_EQ(News(), "") << "its own object is gone, though its host lives";
  Routine kept = host->Count(9);
  auto running = host->Run(kept);
  world.Frames(2), running.Stop(), world.Frames(2);
  EXPECT_EQ(News(), "host 1\nhost 2\n");
  // Stopped at the wait before 3, the routine takes that wait as over when it is run again. So 3
  // needs no further frame, and the one frame played brings 4.
  host->Run(kept), world.Frames(1);
  EXPECT_EQ(News(), "host 3\nhost 4\n") << "goes on behind the wait it stood at";
  host->object->SetActive(false), News(), world.Frames(2);
  EXPECT_EQ(News(), "");
}

TEST_F(Promises, ARoutineThatStopsItselfRunsToItsNextWait) {
  auto a = Make("a"), b = Make("b");
  world.Frames(), News();
  // b waits for the routine of a, and it has to go on even though that routine was stopped instead
  // of reaching its end.
  b->Run(b->WaitFor(a->Run(a->StopItself())));
  world.Frames(3);
  EXPECT_EQ(News(), "a runs on\nits locals go\nb goes on\n");
}

TEST_F(Promises, ConditionsAreAskedWhileTheirObjectIsThere) {
  auto a = Make("a"), host = Make("host");
  world.Frames(), News();
  host->Run(a->ExpectData());
  // A task begins with the call and needs no Run. Data is set right afterwards, yet both waits end
  // only with the next frame.
  auto first = a->FirstData();
  a->Data = 3;
  EXPECT_EQ(News(), "") << "takes a frame at least";
  world.Frames();
  EXPECT_EQ(News(), "a has 3\n");
  EXPECT_EQ(first.Result(), 3);

  a->Data = 0;
  host->Run(a->ExpectData());
  auto second = a->FirstData();
  a->object->DestroyNow(), News();
  int before = Witness::timesAsked;
  world.Frames(2);
  EXPECT_EQ(Witness::timesAsked, before);
  // A task whose object is destroyed fails, so whoever holds it doesn't wait for good.
  EXPECT_TRUE(second.HasFailed());
  EXPECT_EQ(News(), "");
}

TEST_F(Promises, ARoutineMayDestroyWhatItRunsOn) {
  auto a = Make("a");
  world.Frames();
  a->Run(a->DestroyItself());
  world.Frames(3);
  EXPECT_EQ(News(), "a awake\na enabled\na start 0\na disabled\na destroyed\nits locals go\n");
}

TEST_F(Promises, ErrorsEndOnlyTheRoutine) {
  auto a = Make("a");
  world.Frames(), News();
  a->Run(a->Bad()), a->Run(a->Count(1));
  world.Frames(2);
  EXPECT_EQ(News(), "Routine: used a Witness that isn't there\na 1\n");
}

TEST_F(Promises, TasksOutliveTheScreenButNotTheirObject) {
  auto a = Make("a"), b = Make("b");
  a->Data = 4;
  auto first = a->Answer(), second = b->Answer();
  // Hiding a leaves its task running, while destroying b makes its task fail.
  a->object->SetActive(false), b->object->DestroyNow(), News();
  world.Play(0.2f);
  EXPECT_EQ(first.Result(), 4);
  EXPECT_TRUE(second.HasFailed());
  EXPECT_EQ(News(), "a answers\n");
}

TEST_F(Promises, TasksAnswerAllWhoWaitAndErrorsAreNotLost) {
  auto a = Make("a"), b = Make("b");
  Task<int> task;
  // Receive gets a copy of the task, and Finish on the original reaches both, so copies share one
  // state.
  a->Run(a->Receive(task)), b->Run(b->Receive(task));
  world.Frames(), News();
  task.Finish(3);
  world.Frames();
  EXPECT_EQ(News(), "a has 3\nb has 3\n");
  Task<>().Fail("nobody asked");
  EXPECT_EQ(News(), "Task: nobody asked\n");
}

TEST_F(Promises, TheFirstSingletonStays) {
  auto first = world.Load<Boss>(R"({ "Boss": {} })");
  auto second = world.Load(R"({ "Boss": {} })");
  world.Frames();
  EXPECT_EQ(Boss::Instance, first);
  // A second Boss loses only its component, while a second King takes its whole object along.
  EXPECT_TRUE(second) << "only the component goes";
  EXPECT_FALSE(second->Get<Boss>());
  world.Load(R"({ "King": {} })");
  auto later = world.Load(R"({ "King": {} })");
  world.Frames();
  EXPECT_FALSE(later);
  first->object->DestroyNow();
  EXPECT_FALSE(Boss::Instance);
}

TEST_F(Promises, DataReachesEveryShapeOfClass) {
  auto purse = world.Load<Purse>(
      R"({ "Purse": { "LayerToCheck": "Ball LevelObj", "Flight": { "Keys": [{}, { "time": 1, "value": 3 }] }, "Coins": { "gold": 2, "copper": 5 }, "Other": "Small" }, "children": [{ "name": "Small", "Purse": { "Coins": { "x": 100 } } }] })");
  EXPECT_TRUE(purse->LayerToCheck.Has("LevelObj") && !purse->LayerToCheck.Has("Water"));
  EXPECT_EQ(purse->Flight.Keys[1].value, 3);
  EXPECT_EQ(purse->Total(), 107);
  EXPECT_EQ(world.Call("Purse.Add silver 3"), "");
  EXPECT_EQ(world.Call("Purse.Total"), "110");
  EXPECT_EQ(Ref<ICounts>(purse)->Total(), 110);
  std::string order;
  // The map may change while it is walked: copper is removed before its turn and doesn't come up,
  // and late, added at the end, is still reached.
  for (auto& [name, n] : purse->Coins) {
    order += name + " ";
    if (name == "gold") purse->Coins.Remove("copper"), purse->Coins["late"] = 1;
  }
  EXPECT_EQ(order, "gold silver late ");
  auto copy = purse->Coins;
  purse->Coins.Clear();
  EXPECT_EQ(copy.Count(), 3u);
  // Unknown names are logged with their place, and loading goes on.
  world.Load(R"({ "name": "Odd", "Purse": { "Coin": 1 }, "Purze": {} })");
  EXPECT_EQ(News(), "test:1: Purse has no member Coin\ntest:1: no component Purze\n");
}

TEST_F(Promises, RecordsKeepTheirOrderAndHooks) {
  Letter letter;
  letter.helpers = {"b", "a"};
  // The members of the base come first, then those of Letter. The set itself isn't described and
  // doesn't appear.
  EXPECT_EQ(ToJson(letter), R"({"timestamp":"","time":0,"helperIds":["a","b"]})");
  EXPECT_EQ(FromJson<Letter>(R"({"helperIds":["x"],"unknown":3})").helpers.count("x"), 1u);
  // A value without a name, such as 3, is written as its number.
  EXPECT_EQ(NameOf(Mood::Wild) + NameOf(Mood::Unknown) + NameOf(Mood(3)), "WildUnknown3");
  EXPECT_EQ(ValueOf<Mood>("Calm"), Mood::Calm);
  EXPECT_FALSE(ValueOf<Mood>("Sad"));
  EXPECT_EQ(AllOf<Mood>().size(), 3u);
}

TEST_F(Promises, StoredValuesTellOfChanges) {
  // The handler runs within the assignment, so no frame is needed before shown is read.
  coinTotal = coinTotal + 5;
  EXPECT_EQ(shown, 5);
}
