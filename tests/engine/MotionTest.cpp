/*
 * Plays tweens, sequences and animator clips in a small test world and compares places, values and
 * calls with what the times given should lead to. A frame lasts 0.02 s, so 0.1 s are five frames;
 * nothing moves until world.Play or world.Frames lets time pass. Calls write words into a diary,
 * which shows their order and number, and reading a fixture's diary empties it. The first fixture
 * makes its objects in code, the second loads them from JSON, where clips name fields and methods
 * as text.
 */
#include "engine/Animator.h"
#include "engine/Drawing.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/Tween.h"

class Spot : public Drawn {  // something drawn
  void Draw(Painter&) override {}
};
class Traveller : public Component {
 public:
  std::string Diary;
  void Write(std::string word) { Diary += word + " "; }
  Routine Travel() {
    co_await Tween::Move(object, {2, 0}, 0.1f);
    Write(Format("arrived:{0}", Time::Frame()));
    co_await Tween::Move(object, {0, 0}, 0.1f).Ease(Ease::OutQuad);
    Write(Format("home:{0}", Time::Frame()));
  }
  // The tween comes by value, so the routine keeps its own handle while it waits. It goes on
  // however the tween ends, also when it is stopped or its object is gone.
  Routine WaitFor(Tween tween) {
    co_await tween;
    Write("released");
  }
};
// The descriptions let the JSON below name these classes, their fields and "Traveller.Write"; a
// member left out here can't be found by a clip.
DESCRIBE(Spot)
DESCRIBE(Traveller, Diary, Write)

struct Movements : testing::Test {
  // The world has to stay the first member: members are made in this order and destroyed in
  // reverse, so it is there before the objects and outlives them.
  TestWorld world;
  Ref<Object> thing = Object::Create("Thing"), other = Object::Create("Other");
  std::string diary;
  // The function keeps only the pointer to the word, so pass literals, and it writes into this
  // fixture, which must outlive the tween.
  Function<void()> Note(const char* word) {
    return [this, word] { diary += std::string(word) + " "; };
  }
  std::string Diary() { return std::exchange(diary, ""); }
};

TEST(Eases, AllRunFromZeroToOne) {
  for (auto& ease : AllOf<Ease>()) {
    EXPECT_NEAR(EaseAt(Ease(ease.value), 0), 0, 1e-5) << ease.name;
    EXPECT_NEAR(EaseAt(Ease(ease.value), 1), 1, 1e-5) << ease.name;
    // No ease may change by more than 0.03 in a thousandth of its time, which finds pieces that
    // don't meet.
    for (float t = 0; t < 1; t += 0.001f)
      EXPECT_NEAR(EaseAt(Ease(ease.value), t), EaseAt(Ease(ease.value), t + 0.001f), 0.03) << ease.name << " jumps";
  }
  EXPECT_GT(EaseAt(Ease::OutBack, 0.7f), 1) << "shoots over";
}

TEST_F(Movements, EachKindReachesItsEndInItsTime) {
  auto parent = Object::Create("Parent");
  parent->SetLocalPosition({10, 0});
  // With false it keeps its local place and so stands at x = 10 in the world. Halfway to 14 is
  // then 12, which shows that Move counts in world places.
  thing->SetParent(parent, false);
  thing->Add<Spot>();
  float value = 0;
  Tween::Move(thing, {14, 2}, 1);
  Tween::Scale(thing, {3, 1}, 1);
  // Two full turns: halfway it has to be at 360, so the angle is neither wrapped nor led the
  // shortest way.
  Tween::Turn(thing, 720, 1);
  Tween::Fade(thing, 0, 1);
  Tween::Tint(thing, {1, 0, 0, 1}, 1);
  Tween::Value(thing, 5, 9, 1, [&](float v) { value = v; });
  Tween::Jump(other, {2, 0}, 3, 1);
  world.Play(0.5f);
  EXPECT_NEAR(thing->Position().x, 12, 1e-3);
  EXPECT_NEAR(thing->LocalScale().x, 2, 1e-3);
  EXPECT_NEAR(thing->LocalRotation(), 360, 0.1);
  // The test adds no Group itself; Fade works through one.
  EXPECT_NEAR(thing->Get<Group>()->Alpha, 0.5, 1e-3);
  EXPECT_NEAR(thing->Get<Spot>()->Color.g, 0.5, 1e-3);
  EXPECT_NEAR(value, 7, 1e-3);
  EXPECT_NEAR(other->Position().y, 3, 1e-3);
  world.Play(0.5f);
  // Ends are compared exactly: the last frame must set the end itself, not a sum of small steps.
  EXPECT_EQ(thing->Position(), Vector2(14, 2));
  EXPECT_EQ(value, 9);
  EXPECT_EQ(other->Position(), Vector2(2, 0));
  thing->SetLocalScale({1, 1});
  world.Frames();
  EXPECT_EQ(thing->LocalScale().x, 1) << "one that has ended lets go";
}

TEST_F(Movements, DelaysLoopsAndDuration) {
  // The delay counts once and each pass in full: 0.1 + 3 * 0.2 = 0.7. With true, every second pass
  // runs backwards.
  auto tween = Tween::Move(thing, {1, 0}, 0.2f).After(0.1f).Loop(3, true).Then(Note("first")).Then(Note("second"));
  EXPECT_FLOAT_EQ(tween.Duration(), 0.7f);
  world.Play(0.08f);
  thing->SetPosition({0.5f, 0});  // it begins from what is there after the delay
  struct {
    float wait, x;
  } moments[] = {{0.12f, 0.75f}, {0.2f, 0.75f}, {0.1f, 0.5f}, {0.1f, 0.75f}};
  // The waits add up to 0.2, 0.4, 0.5 and 0.6 s. Less the delay, that is the middle of the first
  // pass, the middle of the way back, its end at 0.5, and the middle of the third pass.
  for (auto [wait, x] : moments) {
    world.Play(wait);
    EXPECT_NEAR(thing->Position().x, x, 1e-3);
  }
  EXPECT_EQ(Diary(), "");
  world.Play(0.1f);
  EXPECT_EQ(thing->Position().x, 1);
  EXPECT_EQ(Diary(), "first second ");
  EXPECT_FALSE(tween.IsPlaying());

  // A tween that has ended can be played again through its handle, and its calls are kept for the
  // next run.
  tween.Restart();
  EXPECT_EQ(thing->Position().x, 0.5f) << "at once where it first began";
  world.Play(0.72f);
  EXPECT_EQ(Diary(), "first second ");

  auto endless = Tween::Move(thing, {2, 0}, 0.1f).Loop(-1);
  EXPECT_TRUE(std::isinf(endless.Duration()));
  world.Play(10);
  EXPECT_TRUE(endless.IsPlaying());
  // True takes it to its end before it stops, which even an endless one has.
  endless.Stop(true);
  EXPECT_EQ(thing->Position().x, 2);
}

TEST_F(Movements, SequencesNestAndCallInOrder) {
  Sequence inner;
  inner.Append(Tween::Move(thing, {1, 0}, 0.1f).Then(Note("moved"))).Call(Note("inner"));
  Sequence all;
  // Join starts the turn together with the scaling, at 0. The longer of the two, 0.2 s, decides
  // where the next Append begins.
  all.Call(Note("begin")).Append(Tween::Scale(thing, {2, 2}, 0.1f)).Join(Tween::Turn(thing, 90, 0.2f));
  // The inner sequence fills 0.2 to 0.3 and the wait lasts to 0.4. The inserted move runs from
  // 0.05 to 0.15, so it doesn't lengthen the whole.
  all.Append(inner).Wait(0.1f).Call(Note("end")).Insert(0.05f, Tween::Move(other, {5, 0}, 0.1f)).Then(Note("over"));
  EXPECT_FLOAT_EQ(all.Duration(), 0.4f);
  world.Play(0.2f);
  EXPECT_EQ(Diary(), "begin ");
  EXPECT_EQ(thing->Position().x, 0) << "what a sequence has taken waits for its turn";
  EXPECT_EQ(thing->LocalRotation(), 90);
  EXPECT_EQ(other->Position().x, 5);
  EXPECT_TRUE(inner.IsPlaying());
  world.Play(0.1f);
  EXPECT_EQ(Diary(), "moved inner ");
  world.Play(0.1f);
  EXPECT_EQ(Diary(), "end over ");
  // Restart puts everything back at once, also what the nested sequence moved, before any frame
  // has passed.
  all.Restart();
  EXPECT_EQ(thing->LocalScale().x, 1);
  EXPECT_EQ(thing->Position().x, 0);
  world.Play(0.4f);
  EXPECT_EQ(Diary(), "begin moved inner end over ");
  EXPECT_EQ(thing->Position().x, 1);
}

TEST_F(Movements, SequencesJoinWhatWasAddedLast) {
  Sequence all;
  all.Append(Tween::Scale(thing, {2, 2}, 0.1f)).Insert(0.3f, Tween::Move(thing, {1, 0}, 0.1f));
  // Join goes by the order of adding: it starts at 0.3 with the inserted move, not at 0 with the
  // appended one.
  all.Join(Tween::Move(other, {1, 0}, 0.1f));
  world.Play(0.29f);
  EXPECT_EQ(other->Position().x, 0);
  world.Play(0.2f);
  EXPECT_EQ(other->Position().x, 1);
}

TEST_F(Movements, SequencesGoThereAndBack) {
  Sequence all;
  all.Append(Tween::Move(thing, {1, 0}, 0.1f)).Call(Note("middle")).Append(Tween::Move(thing, {1, 1}, 0.1f));
  all.Call(Note("turn")).Loop(3, true).Then(Note("over"));
  // A pass takes 0.2 s, so this is the middle of the way back, at the corner (1, 0) between the
  // two moves.
  world.Play(0.3f);
  EXPECT_NEAR(thing->Position().x, 1, 1e-3);
  EXPECT_NEAR(thing->Position().y, 0, 1e-3);
  world.Play(0.1f);
  EXPECT_NEAR(thing->Position().x, 0, 1e-3);
  world.Play(0.2f);
  EXPECT_EQ(thing->Position(), Vector2(1, 1));
  // "middle" is passed in all three passes. "turn" lies on the turning point, where the first pass
  // ends and the second begins, and is called once for both.
  EXPECT_EQ(Diary(), "middle turn middle middle turn over ");

  Sequence again;
  again.Append(Tween::Move(other, {1, 0}, 0.1f)).Append(Tween::Move(other, {3, 0}, 0.1f)).Call(Note("round")).Loop(2);
  world.Play(0.3f);
  EXPECT_NEAR(other->Position().x, 1, 1e-3) << "the second round begins where the first did";
  // One frame of 2 s skips the rest of the second round; its call and its end must still come, and
  // just once.
  world.Frames(1), Time::SetScale(100), world.Frames(1), Time::SetScale(1);
  EXPECT_EQ(other->Position().x, 3);
  EXPECT_EQ(Diary(), "round round ");
}

TEST_F(Movements, EndQuietlyWithTheirObject) {
  Tween::Move(thing, {1, 0}, 0.1f).Then(Note("moved"));
  // A sequence without an owner ends when the object it moves is gone. The next one belongs to
  // other, so it outlasts thing and still makes its call.
  Sequence().Append(Tween::Scale(thing, {2, 2}, 0.1f)).Call(Note("orphan"));
  Sequence(other).Append(Tween::Scale(thing, {2, 2}, 0.1f)).Call(Note("owned"));
  auto tween = Tween::Fade(thing, 0, 1);
  world.Frames();
  thing->DestroyNow();
  world.Play(0.2f);
  EXPECT_EQ(Diary(), "owned ");
  EXPECT_FALSE(tween.IsPlaying());
  // Handles to tweens that are over, and an empty handle, must take every call and do nothing.
  tween.Restart(), tween.Stop(), Tween().Ease(Ease::InBack).Restart();
  EXPECT_EQ(world.Log(), "");
}

TEST_F(Movements, StopAndPause) {
  auto paused = Tween::Move(thing, {1, 0}, 1), stopped = Tween::Move(other, {1, 0}, 1);
  Time::SetScale(0);
  world.Play(0.5f);
  EXPECT_EQ(other->Position().x, 0);
  Time::SetScale(1);
  paused.SetPaused(true);
  world.Play(0.2f);
  EXPECT_EQ(thing->Position().x, 0);
  EXPECT_TRUE(paused.IsPlaying());
  // Calls can be added while a tween is playing or paused. Only the one taken to its end makes
  // them; StopAll leaves its object at 0.2 and stays silent.
  stopped.Then(Note("stopped")), paused.Then(Note("at its end"));
  Tween::StopAll(other);
  paused.Stop(true);
  world.Play(1);
  EXPECT_NEAR(other->Position().x, 0.2, 1e-3);
  EXPECT_EQ(thing->Position().x, 1);
  EXPECT_EQ(Diary(), "at its end ");
}

TEST_F(Movements, FailingCallsHarmNoOther) {
  // A call that throws is logged, and the one behind it still runs.
  Tween::Move(thing, {1, 0}, 0.02f).Then([] { throw std::runtime_error("oops"); }).Then(Note("next"));
  // A setter that throws ends its tween at the first failure: no message in every frame, and no
  // call at the end.
  Tween::Value(thing, 0, 1, 1, [](float) { throw std::runtime_error("no value"); }).Then(Note("never"));
  world.Play(1.1f);
  EXPECT_EQ(Diary(), "next ");
  EXPECT_EQ(world.Log(), "Tween: oops\nTween: no value\n") << "each once";
}

TEST_F(Movements, RoutinesGoOnInTheFrameOfItsEnd) {
  auto traveller = thing->Add<Traveller>();
  int start = Time::Frame();
  traveller->Run(traveller->Travel());
  world.Play(0.3f);
  // Each way takes five frames. The second move has to begin in the very frame in which the first
  // ends, or the way home would be told one frame later.
  EXPECT_EQ(traveller->Diary, Format("arrived:{0} home:{1} ", start + 5, start + 10));

  traveller->Diary = "";
  auto stopped = Tween::Move(other, {9, 9}, 5), lost = Tween::Move(other, {9, 9}, 5);
  traveller->Run(traveller->WaitFor(stopped)), traveller->Run(traveller->WaitFor(lost));
  // Both routines have to be waiting before their tweens end.
  world.Frames(2);
  stopped.Stop();
  world.Frames();
  EXPECT_EQ(traveller->Diary, "released ");
  other->DestroyNow();
  world.Frames();
  EXPECT_EQ(traveller->Diary, "released released ");
}

struct Animators : testing::Test {
  TestWorld world;
  // The states are pasted into the list as they are, so they need commas between them but none at
  // the end.
  Ref<Animator> Make(std::string states) {
    return world.Load<Animator>(R"({ "name": "Chest", "Spot": {}, "Traveller": {}, "Animator": { "States": [)" +
                                states + R"(] }, "children": [{ "name": "Lid" }] })");
  }
  // It takes whichever Traveller the scenes find, so it suits tests that load a single one.
  std::string Diary() { return std::exchange(Scenes::Find<Traveller>()->Diary, ""); }
};

TEST_F(Animators, MoveWhatTheClipNames) {
  // The slope of 100 is 40 / 0.4, which makes the turn a straight line: 20 after 0.2 s. Lid has no
  // Hinge, so the last entry must be reported while the others go on.
  auto animator = Make(R"({ "Name": "Closed" }, { "Name": "Open", "Length": 0.4, "Moves": [
      { "What": "Lid/Rotation", "Keys": [{ "out": 100 }, { "time": 0.4, "value": 40, "in": 100 }] },
      { "What": "Spot.Color.a", "Keys": [{ "value": 1 }, { "time": 0.2, "value": 0 }] },
      { "What": "Spot.Order", "Keys": [{ "value": 2 }, { "time": 0.1, "value": 7 }] },
      { "What": "Lid/Active", "Keys": [{ "value": 1 }, { "time": 0.4, "value": 0 }] },
      { "What": "Lid/Hinge.Angle", "Keys": [{}] }] })");
  auto lid = animator->object->Child("Lid");
  world.Frames();
  EXPECT_EQ(animator->Current(), "Closed");
  // "Open" sets no trigger of its own, so its name serves as one.
  animator->Trigger("Open");
  EXPECT_FLOAT_EQ(animator->ClipLength(), 0.4f) << "known at once";
  world.Play(0.2f);
  EXPECT_NEAR(lid->LocalRotation(), 20, 0.01);
  EXPECT_NEAR(animator->Get<Spot>()->Color.a, 0, 1e-3);
  EXPECT_EQ(animator->Get<Spot>()->Order, 7);
  EXPECT_TRUE(animator->IsPlaying("Open"));
  world.Play(0.2f);
  EXPECT_FALSE(lid->IsActive());
  EXPECT_FALSE(animator->IsPlaying("Open"));
  lid->SetLocalRotation(5);
  world.Frames();
  EXPECT_EQ(lid->LocalRotation(), 5) << "a clip at its end lets go";
  EXPECT_TRUE(world.News().starts_with("Animator of Chest, Lid/Hinge.Angle: "));
  EXPECT_ANY_THROW(world.Call("Animator.CheckData")) << "so that the check of all content finds it";
}

TEST_F(Animators, CallInOrderAlsoWhatALongFrameSkips) {
  // The calls of A stand in the wrong order on purpose: their times count, not their places in the
  // list.
  auto animator = Make(R"(
      { "Name": "A", "Length": 0.1, "Next": "B", "Calls": [{ "At": 0.1, "What": "Traveller.Write a-end" },
                                                            { "What": "Traveller.Write a" }] },
      { "Name": "B", "Length": 0.1, "Loops": true, "Calls": [{ "At": 0.05, "What": "Traveller.Write b" }] },
      { "Name": "C", "Length": 0.5, "Calls": [{ "At": 0.1, "What": "Animator.Play D" }, { "At": 0.2, "What": "Traveller.Write never" }] },
      { "Name": "D", "Length": 0.1, "Calls": [{ "What": "Traveller.Write d" }] })");
  world.Frames();
  EXPECT_EQ(Diary(), "a ");
  // With the first frame that makes 0.36 s. A ends at 0.1, then B loops and calls at 0.15, 0.25
  // and 0.35: three times in one frame.
  Time::SetScale(17), world.Frames(), Time::SetScale(1);  // 0.34 s
  EXPECT_EQ(Diary(), "a-end b b b ");
  animator->Play("C");
  // Each long frame lasts 0.4 s and passes both calls of C. The first one leaves C, so the second
  // must no longer be made.
  Time::SetScale(20), world.Frames(2), Time::SetScale(1), world.Frames();
  EXPECT_EQ(Diary(), "d ");
  EXPECT_EQ(animator->Current(), "D");
  EXPECT_EQ(world.News(), "");
}

TEST_F(Animators, TriggersLeadOnlyWhereTheyMay) {
  auto animator = Make(R"({ "Name": "Locked", "Length": 1 }, { "Name": "Free", "Trigger": "Unlock", "Length": 2 },
                          { "Name": "Gone", "Trigger": "Leave", "From": "Free", "Length": 3 })");
  // "Leave" is possible only from Free, so it is kept, once however often it is sent. A trigger
  // that no state knows changes nothing.
  animator->Trigger("Leave"), animator->Trigger("Leave"), animator->Trigger("Nowhere");
  EXPECT_EQ(animator->Current(), "Locked");
  // This leads to Free, where the kept "Leave" applies at once, so Gone is reached within one
  // call.
  animator->Trigger("Unlock");
  EXPECT_EQ(animator->Current(), "Gone") << "the one that was kept";
  animator->Trigger("Unlock");
  EXPECT_EQ(animator->Current(), "Free") << "it was kept once";
  animator->object->SetActive(false);
  animator->object->SetActive(true);
  EXPECT_EQ(animator->Current(), "Locked") << "shown again it begins anew";
  animator->Trigger("Unlock");
  EXPECT_EQ(animator->ClipLength(), 2);
  // The clip of 2 s now ends after 1 s: at 0.5 s it is halfway, at 1.1 s it is over.
  animator->Speed = 2;
  world.Play(0.5f);
  EXPECT_TRUE(animator->IsPlaying("Free"));
  world.Play(0.6f);
  EXPECT_FALSE(animator->IsPlaying("Free")) << "twice as fast";

  auto fading = Make(R"({ "Name": "Here", "Calls": [{ "What": "Traveller.Write here" }] },
                        { "Name": "Leave", "Moves": [{ "What": "Active", "Keys": [{ "value": 0 }] }] })");
  // Triggered before the first frame, so the call of "Here" hasn't been made yet, and it mustn't
  // be made once the object is off.
  fading->Trigger("Leave");
  world.Frames(2);
  EXPECT_FALSE(fading->object->IsActive());
  EXPECT_EQ(fading->Get<Traveller>()->Diary, "") << "it is back in its first state, but asleep";

  auto bare = world.Load<Animator>(R"({ "Animator": {} })");
  // Without any states, triggers and numbers are still taken; the length is 0, so the sum below is
  // the number alone.
  bare->Trigger("Unlock_Red"), bare->SetNumber("Level", 3);
  world.Frames();
  EXPECT_EQ(bare->ClipLength() + bare->Number("Level"), 3);
  EXPECT_EQ(world.News(), "");
}
