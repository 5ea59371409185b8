/*
 * Gathers the pictures of all prizes when enabled, then shows them in turn in an endless routine.
 * CollectSprites has to run before StartCycle, which starts nothing for an empty list.
 */
#include "foundation/rewards/GiftCycler.h"

#include "foundation/rewards/GiftTypeExtensions.h"

DESCRIBE(GiftCycler, giftSpriteParent, timeBetweenCycles, StartCycle, StopCycle)

void GiftCycler::OnEnabled() {
  CollectSprites();
  StartCycle();
}

// Compares pictures, not kinds, so two kinds with the same picture take one turn.
void GiftCycler::CollectSprites() {
  giftSprites.clear();
  for (auto& prizes : Prizes.Ask())
    for (auto& gift : prizes)
      if (auto icon = ToIcon(gift.type); std::find(giftSprites.begin(), giftSprites.end(), icon) == giftSprites.end())
        giftSprites.push_back(icon);
}

void GiftCycler::StartCycle() {
  // Otherwise two routines would advance the same listIndex.
  StopCycle();
  if (!giftSprites.empty()) cycle = Run(Cycle());
}

Routine GiftCycler::Cycle() {
  for (;;) {
    // Moves on before showing: with three pictures, index 0 leads to 1, and 2 leads back to 0. An
    // index left over from a longer list also falls back to 0.
    listIndex = listIndex + 1 < giftSprites.size() ? listIndex + 1 : 0;
    giftSpriteParent->Get<Picture>()->Sprite = giftSprites[listIndex];
    co_await Seconds(timeBetweenCycles);
  }
}
