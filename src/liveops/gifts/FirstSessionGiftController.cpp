// The coins with which a new player begins. They wait at the first visit to the map, which can be seen for a moment.
#include "analytics/LevelAnalytics.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "liveops/gifts/MapGift.h"
#include "map/turns/MapTurn.h"

class FirstSessionGiftController : public MapGift {
 public:
  FirstSessionGiftController()
      : MapGift("WelcomeGift", &GameWindows::firstSessionGiftPopup, &InOutRules::firstSessionGiftInOutRule) {}

 private:
  std::vector<GiftAmount> Due() const override {
    int coins = EditorClassInitializer::Instance->Economy().firstStartAmount;
    bool isGiven = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::IsFirstSessionGiftGiven) > 0;
    if (isGiven || coins < 1) return {};
    return {{GiftType::Coin, coins}};
  }
  void MarkAsGiven(const std::vector<GiftAmount>& gifts) override {
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::IsFirstSessionGiftGiven, 1);
    LevelAnalytics::GiftEarned.Raise(Name, gifts[0]);
  }
};
DESCRIBE(FirstSessionGiftController)

class FirstLookTurn : public MapTurn {
  Routine Take() override {
    Ref<MapGift> welcome = MapGifts::Instance->object->Get<FirstSessionGiftController>();
    if (!welcome->Due().empty()) co_await Seconds(1.5f);
  }
};
DESCRIBE(FirstLookTurn)
