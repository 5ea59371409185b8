/*
 * Fills the bubble's places with a chest's gifts, fades them in and shows it at the given
 * position.
 */
#include "liveops/treasure/view/EndlessTreasurePopoverController.h"

#include "app/goods/GiftLabels.h"

DESCRIBE(EndlessTreasurePopoverController, rewardGroup)

static void FadeIn(Ref<Object> part, float after) {
  static constexpr float fadeTime = 0.15f;
  part->Get<Group>()->Alpha = 0;
  // The delay counts in fades: pictures start at once, amounts after 1 * 0.15 seconds.
  Tween::Fade(part, 1, fadeTime).After(after * fadeTime);
}

void EndlessTreasurePopoverController::OpenPopover(const std::vector<GiftAmount>& gifts, Vector2 position) {
  for (auto& [kind, place] : ShowEach(gifts, rewardGroup->GetAllInChildren<ImageLabel>())) {
    FadeIn(place->image->object, 0);
    FadeIn(place->label->object, 1);
  }
  ShowAt(position);
}
