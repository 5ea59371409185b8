// When gifts come on the map: what waits there before the figure walks on, and the day's gift after it.
#include "app/popups/WindowManager.h"
#include "liveops/gifts/DailyRewardManager.h"
#include "liveops/gifts/GiftPopup.h"
#include "liveops/gifts/MapGift.h"
#include "map/turns/MapTurn.h"

DESCRIBE(MapGift, Due)
DESCRIBE(MapGifts)

Routine MapGifts::Offer() {
  for (auto& gift : object->GetAll<MapGift>()) {
    auto& windows = *WindowManager::Instance;
    auto window = windows.*gift->Window;
    if (gift->Due().empty()) continue;
    window->Get<GiftPopup>()->gift = gift;
    co_await windows.OpenWindow(window, WindowOpenOrders::TopPriority);
  }
}

class MapGiftsTurn : public MapTurn {
  Routine Take() override { return MapGifts::Instance->Offer(); }
};
DESCRIBE(MapGiftsTurn)

class DailyRewardTurn : public MapTurn {
  Routine Take() override { return DailyRewardManager::Instance->OpenDailyRewardPopup(0.5f); }
};
DESCRIBE(DailyRewardTurn)
