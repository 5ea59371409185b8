/*
 * Names the members of the campaign types for description, and fills a new TotalCampaigns with one
 * otherwise default campaign per kind.
 */
#include "foundation/remote/Campaign.h"

DESCRIBE(Campaign, currentCampaign, firstAppearLevelNo, discountPercentage, campaingActive)
DESCRIBE(TotalCampaigns, concept_, campaigns)
DESCRIBE(SpecialDays, specialDaySelect, startAppearDateDay, startAppearDateMonth, endAppearDateDay, endAppearDateMonth,
         active)

TotalCampaigns::TotalCampaigns() {
  for (auto& kind : AllOf<CampaignEnum>()) campaigns.emplace_back().currentCampaign = CampaignEnum(kind.value);
}
