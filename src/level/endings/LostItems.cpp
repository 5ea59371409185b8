/*
 * Shows in a popup's places what leaving the level costs, and reports whether that is anything.
 * All places are hidden first, then each loss turns on its own: life, daily event, crowns. One
 * that doesn't apply leaves a gap; the others don't move up.
 */
#include "level/endings/LostItems.h"

#include "app/flyins/RewardSlots.h"
#include "engine/View.h"
#include "foundation/rewards/IconsPlaceholder.h"
#include "level/core/GameRelevantDatas.h"

static void ShowItem(Ref<Object> place, Sprite sprite, std::string count) {
  place->SetActive(true);
  place->Get<Picture>()->Sprite = sprite;
  place->Child("Count")->Get<Label>()->Text = count;
}

bool LostItems::Show(const std::vector<Ref<Object>>& places, bool showsCounts) {
  for (auto& place : places) place->SetActive(false);
  // With fewer than three places nothing is shown, and the answer is false even if something would
  // be lost.
  if (places.size() < 3) return false;

  bool losesLife = !RewardSlots::CurrentLives.Ask().HasUnlimited;
  if (losesLife) ShowItem(places[0], IconsPlaceholder::Instance->brokenLife, "");

  auto event = InDailyEvent.Ask();
  bool losesProgress = event.TempProgress > 0;
  bool isCounted = showsCounts && event.isCounted;
  if (losesProgress) ShowItem(places[1], event.Sprite, isCounted ? Format("{0}", event.TempProgress) : "");

  auto play = GameRelevantDatas::Instance;
  int crowns = play ? play->PreviousCrown : 0;  // the first tap has taken them already
  if (crowns > 0) ShowItem(places[2], Sprite(Format("icon_crown_{0}", crowns)), "");
  return losesLife || losesProgress || crowns > 0;
}
