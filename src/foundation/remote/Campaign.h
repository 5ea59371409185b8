// Packages that are offered on the map for a few hours, at a discount, and the feasts that dress them up.
#pragma once
#include "engine/Complete.h"
#include "foundation/remote/ConceptEnum.h"
#include "foundation/remote/PackageContents.h"

enum class CampaignEnum {  // A and B take turns
  CAMPAIGN_SMALLA,
  CAMPAIGN_SMALLB,
  CAMPAIGN_MEDIUMA,
  CAMPAIGN_MEDIUMB,
  CAMPAIGN_LARGEA,
  CAMPAIGN_LARGEB,
  CAMPAIGN_XLARGEA,
  CAMPAIGN_XLARGEB,
  CAMPAIGN_XXLARGEA,
  CAMPAIGN_XXLARGEB,
  CAMPAIGN_EXTRAA,
  CAMPAIGN_EXTRAB,
  BLANK,  // no campaign
};

class Campaign : public PackageContents {
 public:
  CampaignEnum currentCampaign = CampaignEnum::CAMPAIGN_SMALLA;
  int firstAppearLevelNo = 0;  // the level that must have been won
  int discountPercentage = 0;
  bool campaingActive = false;
};

struct TotalCampaigns {
  TotalCampaigns();  // an empty one of each kind
  ConceptEnum concept_ = ConceptEnum::Blank;
  Complete<std::vector<Campaign>, By<"currentCampaign", Each<CampaignEnum, CampaignEnum::BLANK>>> campaigns;
};

enum class SpecialDaysEnum {
  Blank,
  ValentinesDay,
  Easter,
  Halloween,
  Christmas,
  NewYear,
  MothersDay,
  FathersDay,
  WomensDay,
  Independence,
  Thanksgiving,
  StPatricksDay,
  DollFestival,
  GoldenWeek,
  BonFestival,
  LaborDay,
  MemorialDay,
};

struct SpecialDays {
  SpecialDaysEnum specialDaySelect = SpecialDaysEnum::Blank;
  int startAppearDateDay = 0, startAppearDateMonth = 0;
  int endAppearDateDay = 0, endAppearDateMonth = 0;  // that day belongs to it
  bool active = false;
};
