/*
 * Plays tween sequences in a test world and checks scale, colour, position and rotation at chosen
 * moments. The fixture loads the popup afresh for each test, and the checks rest on the sum of the
 * times played before them. The last test does the same with a Frame, whose sequence starts by
 * itself.
 */
#include "engine/Drawing.h"
#include "engine/Interface.h"
#include "engine/Test.h"
#include "foundation/common/TweenSequence.h"

// Open lasts 2 seconds: Scale takes 1, the joined Fade runs beside it and the Offset move adds 1.
// In Close the Rotate is inserted at 3, so the end is at 3 + 0.5 = 3.5.
static const char* popup = R"({
  "name": "Popup",
  "TweenSequence": { "sequences": [
    { "name": "Open", "TweenDatas": [
      { "tweenType": "Scale", "targetVector": { "x": 2, "y": 2 }, "duration": 1, "stepEvent": "Title/Counter.Add 1" },
      { "objectToTween": "Title", "tweenType": "Fade", "alpha": 0, "duration": 0.5, "join": true },
      { "objectToTween": "Title", "moveType": "Offset", "targetVector": { "x": 3, "y": 0 }, "duration": 1 } ] },
    { "name": "Close", "TweenDatas": [
      { "objectToTween": "Title", "targetVector": { "x": 5, "y": 5 }, "duration": 1 },
      { "tweenType": "Rotate", "targetRotation": 90, "insert": true, "insertPoint": 3, "duration": 0.5 } ] } ] },
  "children": [{ "name": "Title", "at": [1, 1], "Picture": {}, "Counter": {} }]
})";

class Counter : public Component {
 public:
  int Count = 0;
  void Add(int more) { Count += more; }
};
DESCRIBE(Counter, Count, Add)

struct TweenSequences : testing::Test {
  TestWorld world;
  Ref<TweenSequence> sequence = world.Load<TweenSequence>(popup);
  Ref<Object> title = sequence->object->Child("Title");
};

TEST_F(TweenSequences, TakeTheirStepsInTime) {
  EXPECT_EQ(sequence->StartSequence(0), 2);
  EXPECT_EQ(sequence->GetSequenceDuration(1), 3.5f);
  world.Play(0.5f);
  EXPECT_NEAR(sequence->object->LocalScale().x, 1.5f, 0.03f);
  world.Play(0.6f);
  EXPECT_EQ(title->Get<Picture>()->Color.a, 0);
  EXPECT_EQ(title->Get<Counter>()->Count, 1);
  // 2.1 seconds have passed, more than Open's 2. The offset (3, 0) was added to the title's place
  // (1, 1), whereas Close, without a moveType, goes to (5, 5) itself.
  world.Play(1);
  EXPECT_EQ(title->LocalPosition(), (Vector2{4, 1}));
  EXPECT_FALSE(sequence->IsSequenceActive(0));
  sequence->StartSequence(1);
  world.Play(4);
  EXPECT_EQ(title->LocalPosition(), (Vector2{5, 5}));
  EXPECT_EQ(sequence->object->LocalRotation(), 90);
  EXPECT_EQ(world.Log(), "");
}

TEST_F(TweenSequences, CanBeStartedAgain) {
  EXPECT_FALSE(sequence->IsSequenceActive(0));
  EXPECT_EQ(sequence->StartSequence(2), 0) << "there is none";
  EXPECT_THROW(sequence->GetSequenceDuration(2), std::out_of_range);
  sequence->StartSequence(0);
  world.Play(1.5f);
  // At 1.5 of 2 seconds the sequence still runs, so this call must change nothing. A restart would
  // show a scale near 1.1 after the next 0.1 seconds.
  sequence->StartSequenceIfInactive(0);
  world.Play(0.1f);
  EXPECT_EQ(sequence->object->LocalScale().x, 2) << "it went on";
  sequence->StartSequence(0);
  world.Play(0.5f);
  EXPECT_NEAR(sequence->object->LocalScale().x, 1.5f, 0.03f) << "from its beginning";

  sequence->StartSequenceAsLoop(0, 3);
  EXPECT_EQ(sequence->GetSequenceDuration(0), 6);
  world.Play(6.1f);
  // One from the first start and three from the loops. The restart, cut off after 0.5 seconds,
  // adds nothing, because the step event comes at the end of its 1 second step.
  EXPECT_EQ(title->Get<Counter>()->Count, 4);
  EXPECT_FALSE(sequence->IsSequenceActive(0));
}

TEST(TweenSequence, MovesFramesFromTheirAnchor) {
  TestWorld world;
  auto bar = world
                 .Load(R"({ "Canvas": {}, "children": [{ "name": "Bar",
    "Frame": { "Anchor": "Top", "Offset": [0, 100], "Size": [500, 100] },
    "TweenSequence": { "sequenceWhenEnabled": 0, "sequences": [{ "TweenDatas": [
      { "targetVector": [0, -100], "duration": 0.5 },
      { "tweenType": "Jump", "targetVector": [0, 100], "jumpPowerRange": [50, 50], "duration": 1 } ] }] } }] })")
                 ->Child(0);
  auto frame = bar->Get<Frame>();
  // Home less Offset is the anchor itself, so the result begins at the offset of 100 whatever the
  // size of the screen.
  auto fromAnchor = [&] { return bar->LocalPosition().y - (frame->Home().y - frame->Offset.y); };
  EXPECT_EQ(fromAnchor(), 100);
  world.Play(0.5f);
  EXPECT_NEAR(fromAnchor(), -100, 1);
  world.Play(0.5f);
  // Halfway from -100 to 100 the straight path is at 0, and the jump power adds 50.
  EXPECT_NEAR(fromAnchor(), 50, 10) << "at the top of its jump";
  world.Play(0.6f);
  EXPECT_NEAR(fromAnchor(), 100, 0.01f);
}
