// Whom a mini game is about. Each concept names the template of its own, which stands in the field from the beginning.
#pragma once
#include "engine/Component.h"

class MiniGameCharacterAnimationAbstractBase : public SceneSingleton<MiniGameCharacterAnimationAbstractBase> {
 public:
  virtual Routine PlayAnimations() = 0;     // goes on until the game is over
  virtual Routine WinAnimation() = 0;       // ends as soon as a window may follow
  virtual Routine LoseAnimation() = 0;      // likewise
  virtual void SetActiveCharacterGO() = 0;  // hides it
};
