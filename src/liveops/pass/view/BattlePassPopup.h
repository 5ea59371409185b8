// The season pass' window: a row for each stage with what it holds for everybody and for who has bought the pass, the
// acorns for the next one, and the chest at the end. It draws itself from the BattlePassManager each time it is shown.
//
// A stage that the acorns have filled opens before the player's eyes, and the locks of a pass that was just bought
// fall. Both are stored when they begin: a window that is hidden meanwhile comes back with the result.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/View.h"
#include "foundation/rewards/GiftAmount.h"

class IBattlePassStage;

class BattlePassPopup : public SceneSingleton<BattlePassPopup, PopupEnums> {
 public:
  int OpenedStages() const { return opened; }  // that it shows; while one opens, it isn't among them
  static bool AreLocksOn();                    // over the paid side; those of a pass that was just bought still are
  Sprite GetChestSprite(int stage, bool isFree) const;  // of a side that holds several gifts

  void FlyClaimInOuts(const std::vector<GiftAmount>& gifts, Ref<Object> from);  // they rise from there and fade
  void OpenInfoPopup();
  void OpenBattlePassPurchasePopup();

  // --- for its tutorial
  Running StageUpRoutine;  // while something opens or falls; no touch counts meanwhile
  const std::vector<Ref<IBattlePassStage>>& Stages() const { return stages; }
  Running SlideFromChest(int stage);  // past the whole track, up to that one
  void ShowTop();                     // at once
  void HoldList(bool isHeld) { scrollRect->IsUsable = !isHeld; }

  // --- for testers
  void TestScrollTween(int stage) { Scroll(scrollRect->Position().y, GetNormalizedPositionByStageIndex(stage), 2); }

 private:
  void OnShown() override;
  void OnDisabled() override;
  void Refresh();
  void MakeRows();
  void ShowStages();
  void ShowBar(int keys, int needed);
  void ShowStoredBar();
  void PlaceHighlight();
  float GetNormalizedPositionByStageIndex(int index) const;
  Tween slide;
  Running Scroll(float from, float to, float seconds);  // 1 is the top, 0 the chest

  Routine Play(bool isStageUp, int keys);
  Routine OpenStage(int keys);
  Routine DrainBar(int stage, int keys);
  Running MoveHighlight();
  Routine DropLocks();
  Routine FlyAll(std::vector<GiftAmount> gifts, Ref<Object> from);

  Ref<Object> activateButton, hasActivatedButton;  // one of them shows
  Ref<Label> keyProgressText, battlePassStageText;
  Ref<Picture> keyProgressFillBar;
  Ref<Object> keyProgressAcorn;
  Ref<Frame> currentStageBackGround;  // behind the stage that acorns are collected for
  Ref<Object> raycastBlocker;
  std::vector<Sprite> chestSprites;  // of the free side, then those of the paid side from the top
  Ref<ScrollView> scrollRect;
  Template stageTemplate, chestTemplate, inoutTemplate;
  float hiddenByRibbons = 32;  // pixels that a row above those that show would look out from under them
  float slideDuration = 2, slideAnimationDuration = 4;  // seconds; the second from the chest
  float progressBarAnimationDuration = 1;               // seconds
  float lockAnimationDelay = 1;                         // seconds
  float floatDistance = 140, floatDuration = 0.9f, floatSpreadDistance = 70, delayBetweenInOuts = 0.2f;

  std::vector<Ref<IBattlePassStage>> stages;
  int opened = 0;
};
