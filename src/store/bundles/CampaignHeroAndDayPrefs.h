// On a picture of the bundles' window or button: whose it is. Each new bundle has another hero, feasts have their own
// pictures.
#pragma once
#include "engine/Text.h"
#include "foundation/remote/Campaign.h"

enum class Heroes { Blank, Dog, Babies, FruitBag, Ducks, Cows, Chickens };

class CampaignHeroAndDayPrefs : public Component {
 public:
  Heroes hero = Heroes::Blank;
  SpecialDaysEnum specialDay = SpecialDaysEnum::Blank;
  TextKey headline;  // of the window, for a hero

  // Of all such pictures below an object only that one shows. None if there isn't one.
  static Ref<CampaignHeroAndDayPrefs> ShowOnly(Ref<Object> below, Heroes hero, SpecialDaysEnum specialDay);
};
