// The rows of the season pass' window: stages with a free and a paid item, and the chest at the end.
#pragma once
#include "engine/View.h"

class BattlePassStageItem;

class IBattlePassStage : public Component {
 public:
  virtual void SetStage(int index) = 0;    // as the window shows it
  virtual void DropLock() = 0;             // of the paid side
  virtual Ref<Object> Number() const = 0;  // where acorns fly to
  virtual Ref<Object> Item(bool isFree) const = 0;
};

class BattlePassStage : public IBattlePassStage {
 public:
  void SetStage(int index) override;
  void DropLock() override;
  Ref<Object> Number() const override { return levelButton; }
  Ref<Object> Item(bool isFree) const override;
  void OnLevelButtonClicked();  // tells how a closed one opens

 private:
  Ref<Label> levelText;
  Ref<Object> levelButton, levelUnlockedIcon, levelLockedIcon;
  Ref<Object> way, openWay;  // from the stage above
  Ref<BattlePassStageItem> freeStage, paidStage;
  int _index = 0;
};
