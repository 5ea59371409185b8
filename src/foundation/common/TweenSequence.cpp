/*
 * Turns the step lists in sequences into tweens once, then plays them by their number.
 * BuildSequences makes one Sequence for each list in the same order, so a number means the same in
 * sequences and in sequenceList. Build lets BuildStep choose a tween by its type, then places it
 * after, beside or at a fixed time among the others. The starting methods reach a sequence through
 * At, which builds the lists if OnStart hasn't done so yet.
 */
#include "foundation/common/TweenSequence.h"

#include "engine/Drawing.h"
#include "engine/Interface.h"

DESCRIBE(TweenData, objectToTween, tweenType, moveType, targetVector, targetTransform, jumpPowerRange, targetRotation,
         targetColor, alpha, ease, curve, duration, join, insert, insertPoint, stepEvent)
DESCRIBE(TweenDataList, name, TweenDatas)
DESCRIBE(TweenSequence, sequenceWhenEnabled, enableLoop, enableLoopCount, sequences, StartSequence, StartSequenceAsLoop,
         StartSequenceIfInactive, IsSequenceActive, GetSequenceDuration, TestSequence)

// --- steps
static Vector2 PlaceOf(const Object& object) {  // in its parent; layout may not have put it there yet
  if (auto frame = object.Get<Frame>()) frame->Home();
  return object.LocalPosition();
}
static Vector2 AnchorOf(const Object& object) {
  auto frame = object.Get<Frame>();
  // The frame's home without its own offset: a home of (30, 10) and an Offset of (5, 10) give (25,
  // 0). Without a frame it is zero, so the step's vector is then a plain local position.
  return frame ? frame->Home() - frame->Offset : Vector2();
}

static Tween MoveBy(const TweenData& step, Ref<Object> object) {
  if (step.moveType == MoveType::Target) {
    auto target = step.targetTransform ? step.targetTransform : object;
    // Called only to have the target's frame in place before Position is read. The end is fixed
    // here, so a target that moves later isn't followed.
    PlaceOf(*target);
    return Tween::Move(object, target->Position(), step.duration);
  }
  auto from = step.moveType == MoveType::Offset ? PlaceOf(*object) : AnchorOf(*object);
  return Tween::MoveLocal(object, from + step.targetVector, step.duration);
}

static Tween JumpBy(const TweenData& step, Ref<Object> object) {
  Vector2 to = AnchorOf(*object) + step.targetVector;
  float height = Random::Range(step.jumpPowerRange.x, step.jumpPowerRange.y);
  auto jump = [object, to, height, from = Vector2(), hasBegun = false](float part) mutable {
    // The start is read when the jump begins, not when it is built, because earlier steps may have
    // moved the object by then.
    if (!std::exchange(hasBegun, true)) from = PlaceOf(*object);
    // The added height is zero at both ends and full in the middle. With a height of 2, a quarter
    // of the way gives 4 * 2 * 0.25 * 0.75 = 1.5.
    object->SetLocalPosition(Mix(from, to, part) + Vector2{0, 4 * height * part * (1 - part)});
  };
  return Tween::Value(object, 0, 1, step.duration, jump);
}

static Tween FadeTo(float alpha, Ref<Object> object, float seconds) {  // only a Group takes along what is below it
  if (object->Get<Group>()) return Tween::Fade(object, alpha, seconds);
  auto fade = [drawn = object->Get<Drawn>(), alpha, from = 0.0f, hasBegun = false](float part) mutable {
    if (!std::exchange(hasBegun, true)) from = drawn->Color.a;
    drawn->Color.a = Mix(from, alpha, part);
  };
  return Tween::Value(object, 0, 1, seconds, fade);
}

Tween TweenSequence::BuildStep(const TweenData& step) {
  auto what = step.objectToTween ? step.objectToTween : object;
  switch (step.tweenType) {
    case TweenType::Rotate:
      return Tween::Turn(what, step.targetRotation, step.duration);
    case TweenType::Scale:
      return Tween::Scale(what, step.targetVector, step.duration);
    case TweenType::Color:
      return Tween::Tint(what, step.targetColor, step.duration);
    case TweenType::Fade:
      return FadeTo(step.alpha, what, step.duration);
    case TweenType::Jump:
      return JumpBy(step, what);
    default:
      return MoveBy(step, what);
  }
}

// --- sequences
Sequence TweenSequence::Build(TweenDataList& list) {
  Sequence sequence(object);
  for (auto& step : list.TweenDatas) {
    auto tween = BuildStep(step);
    tween.Ease(step.ease).Along(step.curve);
    // The step is held by reference, so the lists must stay where they are in memory as long as
    // these tweens can play. The Ref covers the case that the component is gone.
    tween.Then([self = Ref<TweenSequence>(this), &step] {
      if (self) step.stepEvent.Raise();
    });
    // If both are set, join wins over insert.
    if (step.join) sequence.Join(tween);
    else if (step.insert) sequence.Insert(step.insertPoint, tween);
    else sequence.Append(tween);
  }
  sequence.Stop();  // until it is started
  return sequence;
}

void TweenSequence::BuildSequences() {
  if (!sequenceList.empty()) return;
  for (auto& list : sequences) sequenceList.push_back(Build(list));
}

Sequence& TweenSequence::At(int index) {
  BuildSequences();
  return sequenceList.at(std::size_t(index));
}

void TweenSequence::OnEnabled() {
  if (sequenceWhenEnabled < 0) return;
  if (enableLoop) StartSequenceAsLoop(sequenceWhenEnabled, enableLoopCount);
  else StartSequence(sequenceWhenEnabled);
}

float TweenSequence::StartSequence(int index) {
  // Only a number that is too high gives 0. One below zero goes on to At, which throws.
  if (index >= int(sequences.size())) return 0;
  auto& wanted = At(index);
  // This stops the wanted sequence too, so Restart has to come after it.
  for (auto& sequence : sequenceList) sequence.Stop();
  wanted.Restart();
  return wanted.Duration();
}
void TweenSequence::StartSequenceAsLoop(int index, int count) { At(index).Loop(count).Restart(); }
void TweenSequence::StartSequenceIfInactive(int index) {
  if (!IsSequenceActive(index)) StartSequence(index);
}
bool TweenSequence::IsSequenceActive(int index) { return At(index).IsPlaying(); }
float TweenSequence::GetSequenceDuration(int index) { return At(index).Duration(); }
void TweenSequence::TestSequence(int index, int loops) {
  for (auto& sequence : sequenceList) sequence.Stop();
  // Tweens keep the values they were built with, so they are dropped here and At builds new ones
  // from the steps as they are now.
  sequenceList.clear();
  if (loops) At(index).Loop(loops);
  At(index).Restart();
}
