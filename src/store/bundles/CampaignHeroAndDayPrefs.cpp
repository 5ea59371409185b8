/*
 * Shows a picture by setting each candidate below the object on or off, so one call also hides
 * what an earlier call had left on.
 */
#include "store/bundles/CampaignHeroAndDayPrefs.h"

DESCRIBE(CampaignHeroAndDayPrefs, hero, specialDay, headline)

Ref<CampaignHeroAndDayPrefs> CampaignHeroAndDayPrefs::ShowOnly(Ref<Object> below, Heroes hero,
                                                               SpecialDaysEnum specialDay) {
  Ref<CampaignHeroAndDayPrefs> shown;
  for (auto& picture : below->GetAllInChildren<CampaignHeroAndDayPrefs>()) {
    bool isIt = picture->hero == hero && picture->specialDay == specialDay;
    picture->object->SetActive(isIt);
    if (isIt) shown = picture;
  }
  return shown;
}
