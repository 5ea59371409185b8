// The movements of a popup, a bar or a button, as data: lists of steps that are played by their number. By custom 0
// opens and 1 closes, and callers wait for the seconds that a start returns.
//
//   "TweenSequence": { "sequences": [
//     { "name": "Open", "TweenDatas": [
//       { "objectToTween": "Window", "tweenType": "Scale", "targetVector": { "x": 1, "y": 1 }, "ease": "OutBack" },
//       { "objectToTween": "Shade", "tweenType": "Fade", "alpha": 0.6, "duration": 0.3, "join": true } ] } ] }
#pragma once
#include "engine/Tween.h"

enum class TweenType { Move, Rotate, Scale, Color, Fade, Jump };
enum class MoveType { Absolute, Offset, Target };

struct TweenData {
  Ref<Object> objectToTween;  // none: the one that the sequence is on
  TweenType tweenType = TweenType::Move;
  // Where a move ends: at an offset from its frame's anchor (its place in the parent, if it has no frame), so far from
  // where it is, or at another object.
  MoveType moveType = MoveType::Absolute;
  Vector2 targetVector;         // of a move or jump; a scale
  Ref<Object> targetTransform;  // of a move to another object
  Vector2 jumpPowerRange;       // the height of a jump lies between x and y
  float targetRotation = 0;     // degrees
  Color targetColor;
  float alpha = 0;  // of a fade
  ::Ease ease = Ease::Linear;
  Curve curve;  // in place of the ease, if it has keys
  float duration = 1;
  bool join = false;    // with the step before it, not after it
  bool insert = false;  // at insertPoint, in seconds from the start
  float insertPoint = 0;
  Event<> stepEvent;  // each time it has ended
};

struct TweenDataList {
  std::string name;
  std::vector<TweenData> TweenDatas;
};

class TweenSequence : public Component {
 public:
  int sequenceWhenEnabled = -1;  // below zero: none
  bool enableLoop = false;       // that one, enableLoopCount times
  int enableLoopCount = -1;      // below zero: for ever
  std::vector<TweenDataList> sequences;

  // From its beginning; the others stop. 0 seconds if there is none with this number.
  float StartSequence(int index);
  void StartSequenceAsLoop(int index, int count);
  void StartSequenceIfInactive(int index);
  bool IsSequenceActive(int index);
  float GetSequenceDuration(int index);     // seconds, with all loops
  void TestSequence(int index, int loops);  // takes up changed steps first; 0 loops: once

 private:
  void OnEnabled() override;
  void OnStart() override { BuildSequences(); }
  void BuildSequences();
  Sequence Build(TweenDataList& list);
  Tween BuildStep(const TweenData& step);
  Sequence& At(int index);  // fails if there is none

  std::vector<Sequence> sequenceList;  // built once, so that places and jumps are the same in each play
};
