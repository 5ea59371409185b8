// Shows the pictures of all prizes that can be won, one after the other.
#pragma once
#include "engine/Drawing.h"
#include "foundation/rewards/GiftAmount.h"

class GiftCycler : public Component {
 public:
  static inline Event<std::vector<GiftClassList>()> Prizes;  // the lottery answers; without it there are none

  void StartCycle();
  void StopCycle() { cycle.Stop(); }

 private:
  void OnEnabled() override;
  void CollectSprites();
  Routine Cycle();

  Ref<Object> giftSpriteParent;  // has the picture
  float timeBetweenCycles = 0.5f;
  std::vector<Sprite> giftSprites;
  std::size_t listIndex = 0;
  Running cycle;
};
