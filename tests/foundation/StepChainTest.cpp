/*
 * Runs a chain of steps and records in a string which step started, with a dot when the chain has
 * finished. A step reports back either that it did something or that it had nothing to do, and
 * that report decides whether the chain tries the next candidate of the list or moves on to the
 * next list.
 */
#include "engine/Test.h"
#include "foundation/common/SequenceElementBase.h"
#include "foundation/common/SequenceManagerBase.h"

// Steps a, b and c; a and b are candidates of the same list.
struct StepChain : testing::Test {
  TestWorld world;
  std::string order;
  Ref<SequenceManagerBase> chain = world.Load<SequenceManagerBase>(R"({
    "name": "Chain",
    "SequenceManagerBase": { "ToBeExecutedSequenceElements": [
      { "sequenceElements": ["a", "b"] }, {}, { "sequenceElements": ["gone", "c"] }] },
    "children": [ { "name": "a", "SequenceElementBase": {} }, { "name": "b", "SequenceElementBase": {} },
                  { "name": "gone", "SequenceElementBase": {} }, { "name": "c", "SequenceElementBase": {} } ] })");
  StepChain() {
    for (auto* name : {"a", "b", "c"}) Step(name)->OnElementStart.Add(chain.Get(), [this, name] { order += name; });
    chain->OnAllElementsFinished.Add(chain.Get(), [this] { order += '.'; });
    // Leaves a dead reference in the last list, which the chain has to pass over, just like the
    // empty list before it.
    chain->object->Child("gone")->DestroyNow();
  }
  Ref<SequenceElementBase> Step(const char* name) { return chain->object->Child(name)->Get<SequenceElementBase>(); }
};

TEST_F(StepChain, GoesOnWhenAStepReports) {
  chain->StartEventChain();
  EXPECT_EQ(order, "a");
  // A step without action doesn't count as played, so b of the same list gets its turn.
  Step("a")->NoAction();
  EXPECT_EQ(order, "ab");
  Step("b")->ComplateEvent();
  EXPECT_EQ(order, "abc");
  Step("c")->ComplateEvent();
  EXPECT_EQ(order, "abc.");
  Step("c")->ComplateEvent();
  EXPECT_EQ(order, "abc.") << "a late report";
  chain->StartEventChain();
  EXPECT_EQ(order, "abc..") << "nothing is left";
}

TEST_F(StepChain, LeavesAListWhenEnoughWasDone) {
  Step("a")->object->SetActive(false);
  Step("a")->object->SetActive(true);
  chain->StartEventChain();
  Step("a")->ComplateEvent();
  EXPECT_EQ(order, "ac") << "one step, however often it was shown";

  chain->ClearAllSequenceCounters();
  // With two plays allowed, b follows although a was completed. The counters are cleared first
  // because a has already counted once.
  chain->ToBeExecutedSequenceElements[0].maxPlayableSequence = 2;
  order.clear();
  chain->DebugEventChain();
  Step("a")->ComplateEvent();
  Step("b")->ComplateEvent();
  EXPECT_EQ(order, "abc");
}

TEST_F(StepChain, PassesStepsWithNothingToStart) {
  // Nobody listens to a any more, so waiting for its report would stop the chain for good.
  Step("a")->OnElementStart.Remove(chain.Get());
  chain->StartEventChain();
  EXPECT_EQ(order, "b");
}
