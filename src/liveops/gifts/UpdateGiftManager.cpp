// Thanks for an update to which the game has led the player.
#include "analytics/LevelAnalytics.h"
#include "foundation/common/VersionChangeDetector.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "liveops/gifts/MapGift.h"

using Key = PlayerPrefsEnums;

class UpdateGiftManager : public MapGift {
 public:
  UpdateGiftManager() : MapGift("UpdateGift", &GameWindows::updateGiftPopup, &InOutRules::updateGiftInOutRule) {}

 private:
  static std::string LastAppVersion() { return PlayerPrefsManager::GetPrefValue<std::string>(Key::LastAppVersion); }
  static bool IsUpdated() {
    return PlayerPrefsManager::GetPrefValue<int>(Key::gameIsUpdated) == 1 &&
           LastAppVersion() != VersionChangeDetector::CurrentVersion();
  }

  // Who has been to the store and comes back without the update gets nothing for a later one.
  void OnAwake() override {
    if (!IsUpdated()) PlayerPrefsManager::SetPrefValue(Key::gameIsUpdated, 0);
  }

  std::vector<GiftAmount> Due() const override {
    if (!IsUpdated()) return {};
    auto gifts = EditorClassInitializer::Instance->CurrentSource().updateGifts;
    std::erase_if(gifts, [](auto& gift) { return gift.amount < 1; });
    return gifts;
  }
  void MarkAsGiven(const std::vector<GiftAmount>& gifts) override {
    auto now = VersionChangeDetector::CurrentVersion();
    for (auto& gift : gifts) LevelAnalytics::UpdateGiftClaimed.Raise(gift, LastAppVersion(), now);
    PlayerPrefsManager::SetPrefValue(Key::gameIsUpdated, 0);
    PlayerPrefsManager::SetPrefValue(Key::LastAppVersion, now);
  }
};
DESCRIBE(UpdateGiftManager)
