// Explains what is new in a level, before it is played: a popup over the darkened field shows it and waits for OK.
// Tools are learned by using them, while the level is played. Which levels have one, a table says that the server can
// replace.
#pragma once
#include "engine/Complete.h"
#include "engine/View.h"
#include "foundation/common/TweenSequence.h"
#include "foundation/rewards/GiftType.h"
#include "level/hud/Tutorial.h"

struct TutorialInfo {
  std::string TutorialName;
  int TutorialLevel = 0;  // 0: of something that no level has yet
  TextKey TutorialText;
};
struct TutorialData {
  Complete<std::vector<TutorialInfo>, Each<Tutorial>> LevelTutorialNumbers;
};
struct ToolLesson {
  Boosters Tool = Boosters::None;
  int Text = 0;  // of TutorialTexts
};

class TutorialManager : public LastingSingleton<TutorialManager> {
 public:
  // Each time that the level starts. None if there is nothing to wait for.
  Running CheckAndStartTutorial(int level);
  void CheckData();  // fails if something has neither a picture nor a lesson: the server may explain it any day
  // It costs nothing, and can't be put away.
  Boosters ToolBeingTaught = Boosters::None;
  Ref<Object> Pointed() const;  // the button that the hand points at

  void SetIsInputHappened() { isInputHappened = true; }  // OK
  void ResetIsInputHappened() { isInputHappened = false; }

  // One of TutorialTexts, in a box over the level. It stands at a height above the screen's middle, or beside the hand.
  void ActivateTextPopupWithDescriptionIndex(int index, float y, bool autoCalc);
  void DeactivateTextPopup() { TutorialTextBox->object->SetActive(false); }

  std::vector<TutorialInfo> LevelTutorialNumbers;
  std::vector<TextKey> TutorialTexts;

 private:
  void OnAwake() override;
  void OnStart() override;
  void TakeRemoteTable();
  void Take(TutorialData data);

  Routine OpenRelevantTutorialPopup(Tutorial what, TextKey text);
  Routine GreyOutOtherObjectsGradually();
  void MakeAllLayersNormal();
  void ShowPopup(Tutorial what, TextKey text);
  void HidePopup();
  void Stop();

  Routine TeachTool(ToolLesson lesson);
  void PointAt(ToolLesson lesson);
  void StopPointing();

  Complete<OrderedMap<Tutorial, Template>, Each<Tutorial>> Pictures;
  OrderedMap<Tutorial, ToolLesson> Lessons;    // instead of a popup
  Ref<TweenSequence> TutorialPopupsContainer;  // the window; 0 opens, 1 closes it
  Ref<Object> TutorialImageParent;
  Ref<Label> TutorialParentTextBox;
  Ref<Frame> TutorialTextBox;
  Ref<Object> TutorialHand;
  Ref<class ToolButton> lifted;  // over the darkened level
  Ref<Picture> HighlightBackground;

  Ref<Object> CurrentActiveTutorialPopup;  // the picture that shows
  bool isInputHappened = false;
  Running tutorial;
  Connection levelDownload;
};
