// Shows how long the bundle is still offered.
#include "foundation/time/AbstractTimer.h"
#include "store/bundles/CampaignsManager.h"

class CampaignTimer : public AbstractTimer {
  TimeSpan RemainingTime() const override { return CampaignsManager::Instance->RemainingCampaignTime(); }
};
DESCRIBE(CampaignTimer)
