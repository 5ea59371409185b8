#include "liveops/treasure/view/EndlessTreasurePopoverController.h"

#include "liveops/events/daily/view/StepReward.h"

DESCRIBE(EndlessTreasurePopoverController, rewardGroup)

static void FadeIn(Ref<Object> part, float after) {
  static constexpr float fadeTime = 0.15f;
  part->Get<Group>()->Alpha = 0;
  Tween::Fade(part, 1, fadeTime).After(after * fadeTime);
}

void EndlessTreasurePopoverController::OpenPopover(const std::vector<GiftAmount>& gifts, Vector2 position) {
  auto entries = rewardGroup->Children();
  StepReward::ShowEach(gifts, entries);
  for (auto& entry : entries) {
    FadeIn(entry->Child("Icon"), 0);
    FadeIn(entry->Child("Amount"), 1);
  }
  ShowAt(position);
}
