#include "engine/Drawing.h"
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
  Routine WaitFor(Tween tween) {
    co_await tween;
    Write("released");
  }
};
DESCRIBE(Spot)
DESCRIBE(Traveller, Diary, Write)

struct Movements : testing::Test {
  TestWorld world;
  Ref<Object> thing = Object::Create("Thing"), other = Object::Create("Other");
  std::string diary;
  Function<void()> Note(const char* word) {
    return [this, word] { diary += std::string(word) + " "; };
  }
  std::string Diary() { return std::exchange(diary, ""); }
};

TEST(Eases, AllRunFromZeroToOne) {
  for (auto& ease : AllOf<Ease>()) {
    EXPECT_NEAR(EaseAt(Ease(ease.value), 0), 0, 1e-5) << ease.name;
    EXPECT_NEAR(EaseAt(Ease(ease.value), 1), 1, 1e-5) << ease.name;
    for (float t = 0; t < 1; t += 0.001f)
      EXPECT_NEAR(EaseAt(Ease(ease.value), t), EaseAt(Ease(ease.value), t + 0.001f), 0.03) << ease.name << " jumps";
  }
  EXPECT_GT(EaseAt(Ease::OutBack, 0.7f), 1) << "shoots over";
}

TEST_F(Movements, EachKindReachesItsEndInItsTime) {
  auto parent = Object::Create("Parent");
  parent->SetLocalPosition({10, 0});
  thing->SetParent(parent, false);
  thing->Add<Spot>();
  float value = 0;
  Tween::Move(thing, {14, 2}, 1);
  Tween::Scale(thing, {3, 1}, 1);
  Tween::Turn(thing, 720, 1);
  Tween::Fade(thing, 0, 1);
  Tween::Tint(thing, {1, 0, 0, 1}, 1);
  Tween::Value(thing, 5, 9, 1, [&](float v) { value = v; });
  Tween::Jump(other, {2, 0}, 3, 1);
  world.Play(0.5f);
  EXPECT_NEAR(thing->Position().x, 12, 1e-3);
  EXPECT_NEAR(thing->LocalScale().x, 2, 1e-3);
  EXPECT_NEAR(thing->LocalRotation(), 360, 0.1);
  EXPECT_NEAR(thing->Get<Group>()->Alpha, 0.5, 1e-3);
  EXPECT_NEAR(thing->Get<Spot>()->Color.g, 0.5, 1e-3);
  EXPECT_NEAR(value, 7, 1e-3);
  EXPECT_NEAR(other->Position().y, 3, 1e-3);
  world.Play(0.5f);
  EXPECT_EQ(thing->Position(), Vector2(14, 2));
  EXPECT_EQ(value, 9);
  EXPECT_EQ(other->Position(), Vector2(2, 0));
  thing->SetLocalScale({1, 1});
  world.Frames();
  EXPECT_EQ(thing->LocalScale().x, 1) << "one that has ended lets go";
}

TEST_F(Movements, DelaysLoopsAndDuration) {
  auto tween = Tween::Move(thing, {1, 0}, 0.2f).After(0.1f).Loop(3, true).Then(Note("first")).Then(Note("second"));
  EXPECT_FLOAT_EQ(tween.Duration(), 0.7f);
  world.Play(0.08f);
  thing->SetPosition({0.5f, 0});  // it begins from what is there after the delay
  struct {
    float wait, x;
  } moments[] = {{0.12f, 0.75f}, {0.2f, 0.75f}, {0.1f, 0.5f}, {0.1f, 0.75f}};
  for (auto [wait, x] : moments) {
    world.Play(wait);
    EXPECT_NEAR(thing->Position().x, x, 1e-3);
  }
  EXPECT_EQ(Diary(), "");
  world.Play(0.1f);
  EXPECT_EQ(thing->Position().x, 1);
  EXPECT_EQ(Diary(), "first second ");
  EXPECT_FALSE(tween.IsPlaying());

  tween.Restart();
  EXPECT_EQ(thing->Position().x, 0.5f) << "at once where it first began";
  world.Play(0.72f);
  EXPECT_EQ(Diary(), "first second ");

  auto endless = Tween::Move(thing, {2, 0}, 0.1f).Loop(-1);
  EXPECT_TRUE(std::isinf(endless.Duration()));
  world.Play(10);
  EXPECT_TRUE(endless.IsPlaying());
  endless.Stop(true);
  EXPECT_EQ(thing->Position().x, 2);
}

TEST_F(Movements, SequencesNestAndCallInOrder) {
  Sequence inner;
  inner.Append(Tween::Move(thing, {1, 0}, 0.1f).Then(Note("moved"))).Call(Note("inner"));
  Sequence all;
  all.Call(Note("begin")).Append(Tween::Scale(thing, {2, 2}, 0.1f)).Join(Tween::Turn(thing, 90, 0.2f));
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
  all.Restart();
  EXPECT_EQ(thing->LocalScale().x, 1);
  EXPECT_EQ(thing->Position().x, 0);
  world.Play(0.4f);
  EXPECT_EQ(Diary(), "begin moved inner end over ");
  EXPECT_EQ(thing->Position().x, 1);
}

TEST_F(Movements, SequencesGoThereAndBack) {
  Sequence all;
  all.Append(Tween::Move(thing, {1, 0}, 0.1f)).Call(Note("middle")).Append(Tween::Move(thing, {1, 1}, 0.1f));
  all.Call(Note("turn")).Loop(3, true).Then(Note("over"));
  world.Play(0.3f);
  EXPECT_NEAR(thing->Position().x, 1, 1e-3);
  EXPECT_NEAR(thing->Position().y, 0, 1e-3);
  world.Play(0.1f);
  EXPECT_NEAR(thing->Position().x, 0, 1e-3);
  world.Play(0.2f);
  EXPECT_EQ(thing->Position(), Vector2(1, 1));
  EXPECT_EQ(Diary(), "middle turn middle middle turn over ");

  Sequence again;
  again.Append(Tween::Move(other, {1, 0}, 0.1f)).Append(Tween::Move(other, {3, 0}, 0.1f)).Call(Note("round")).Loop(2);
  world.Play(0.3f);
  EXPECT_NEAR(other->Position().x, 1, 1e-3) << "the second round begins where the first did";
  world.Frames(1), Time::SetScale(100), world.Frames(1), Time::SetScale(1);
  EXPECT_EQ(other->Position().x, 3);
  EXPECT_EQ(Diary(), "round round ");
}

TEST_F(Movements, EndQuietlyWithTheirObject) {
  Tween::Move(thing, {1, 0}, 0.1f).Then(Note("moved"));
  Sequence().Append(Tween::Scale(thing, {2, 2}, 0.1f)).Call(Note("orphan"));
  Sequence(other).Append(Tween::Scale(thing, {2, 2}, 0.1f)).Call(Note("owned"));
  auto tween = Tween::Fade(thing, 0, 1);
  world.Frames();
  thing->DestroyNow();
  world.Play(0.2f);
  EXPECT_EQ(Diary(), "owned ");
  EXPECT_FALSE(tween.IsPlaying());
  tween.Restart(), tween.Stop(), Tween().Ease(Ease::InBack).Restart();
  EXPECT_EQ(world.Log(), "");
}

TEST_F(Movements, StopPauseAndRealTime) {
  auto real = Tween::Move(thing, {1, 0}, 1).InRealTime();
  auto game = Tween::Move(other, {1, 0}, 1);
  Time::SetScale(0);
  world.Play(0.5f);
  EXPECT_NEAR(thing->Position().x, 0.5, 1e-3);
  EXPECT_EQ(other->Position().x, 0);
  Time::SetScale(1);
  real.SetPaused(true);
  world.Play(0.2f);
  EXPECT_NEAR(thing->Position().x, 0.5, 1e-3);
  EXPECT_TRUE(real.IsPlaying());
  game.Then(Note("stopped")), real.Then(Note("at its end"));
  Tween::StopAll(other);
  real.Stop(true);
  world.Play(1);
  EXPECT_NEAR(other->Position().x, 0.2, 1e-3);
  EXPECT_EQ(thing->Position().x, 1);
  EXPECT_EQ(Diary(), "at its end ");
}

TEST_F(Movements, FailingCallsHarmNoOther) {
  Tween::Move(thing, {1, 0}, 0.02f).Then([] { throw std::runtime_error("oops"); }).Then(Note("next"));
  world.Frames(2);
  EXPECT_EQ(Diary(), "next ");
  EXPECT_EQ(world.Log(), "Tween: oops\n");
}

TEST_F(Movements, RoutinesGoOnInTheFrameOfItsEnd) {
  auto traveller = thing->Add<Traveller>();
  int start = Time::Frame();
  traveller->Run(traveller->Travel());
  world.Play(0.3f);
  EXPECT_EQ(traveller->Diary, Format("arrived:{0} home:{1} ", start + 5, start + 10));

  traveller->Diary = "";
  auto stopped = Tween::Move(other, {9, 9}, 5), lost = Tween::Move(other, {9, 9}, 5);
  traveller->Run(traveller->WaitFor(stopped)), traveller->Run(traveller->WaitFor(lost));
  world.Frames(2);
  stopped.Stop();
  world.Frames();
  EXPECT_EQ(traveller->Diary, "released ");
  other->DestroyNow();
  world.Frames();
  EXPECT_EQ(traveller->Diary, "released released ");
}
