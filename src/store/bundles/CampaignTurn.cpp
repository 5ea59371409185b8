// The bundle's window opens by itself: in the first session in which it is offered, and in every third after it. Not
// while a gift of the calendar waits.
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "map/turns/MapTurn.h"
#include "store/bundles/CampaignsManager.h"

static const Stored<int> checkedSession{"CampaignShowPerSessionCheck"};
static const Stored<int> sessionsSinceOpened{"AutopOpenCampaignPopupBySessionCount"};

class CampaignTurn : public MapTurn {
  Routine Take() override {
    auto& manager = *CampaignsManager::Instance;
    manager.CheckCurrentCampaign();
    int session = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::sessionCount);
    bool isChecked = checkedSession == session;
    checkedSession = session;
    if (isChecked || !manager.IsOffered()) co_return;
    if (sessionsSinceOpened % 3 == 0 && !CampaignsManager::IsDailyGiftWaiting.Ask()) {
      sessionsSinceOpened = 0;
      manager.OpenCampaignPopup();
    }
    sessionsSinceOpened = sessionsSinceOpened + 1;
  }
};
DESCRIBE(CampaignTurn)
