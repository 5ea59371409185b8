// A gift for coming back after a day or more, the larger the longer the player was away.
#include "analytics/LevelAnalytics.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Storage.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeManager.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/Dates.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "liveops/gifts/MapGift.h"
#include "liveops/gifts/WelcomeBackClaim.h"

// The longest absence since the last gift. It is stored, since the player may leave again before claiming it.
static const Stored<int> returnDay{"WelcomeBackGiftDays"};

class WelcomeBackGiftManager : public MapGift {
 public:
  WelcomeBackGiftManager()
      : MapGift("WelcomeBackGift", &GameWindows::welcomeBackGiftPopup, &InOutRules::welcomeGiftBackInOutRule) {}
  static bool IsClaimedIn24Hours();

 private:
  // --- absences
  void OnAwake() override {
    CountDaysAway();
    SceneManagement::SceneLoaded.Add(this, [](SceneType scene) {  // testers set when they were last there
      if (scene == SceneType::Map && StaticPlayerPref::IsTestUser()) CountDaysAway();
    });
  }
  void OnPause(bool isPaused) override {
    if (!isPaused) CountDaysAway();
  }
  void OnFocus(bool hasFocus) override {
    if (hasFocus) CountDaysAway();
  }
  static void CountDaysAway() {
    int days = int((Clock::UtcNow() - StaticPlayerPref::ExitDateTime()).TotalDays());
    bool isClaimed = IsClaimedIn24Hours();
    if (isClaimed) returnDay.Delete();  // older versions counted an absence again after a kill
    if (days < 1) return;
    if (!isClaimed) returnDay = std::max<int>(returnDay, days);
    DateTimeManager::UpdateExitDateTime();  // else a game that ends without a farewell would count it once more
  }

  // --- the gift
  std::vector<GiftAmount> Due() const override {
    auto& tiers = EditorClassInitializer::Instance->CurrentSource().welcomeBackGifts;
    auto tier = std::size_t(std::clamp((returnDay - 1) / 2, 0, 3));
    if (!canClaim || returnDay < 1 || tier >= tiers.size()) return {};
    if (!DefaultDateTimeNowProvider::Instance->IsUsingNetworkTime()) return {};
    auto gifts = tiers[tier].giftClasses;
    std::erase_if(gifts, [](auto& gift) { return gift.amount < 1; });
    return gifts;
  }
  void MarkAsGiven(const std::vector<GiftAmount>& gifts) override {
    for (auto& gift : gifts) LevelAnalytics::WelcomeBackGiftClaimed.Raise(gift, returnDay);
    welcomeBackClaim = Dates::Stamp(TimeSpan::Days(1)).ToText();
    returnDay.Delete();
    canClaim = false;
  }
  bool canClaim = true;  // once while the game runs
};
DESCRIBE(WelcomeBackGiftManager, canClaim, IsClaimedIn24Hours)

bool WelcomeBackGiftManager::IsClaimedIn24Hours() {
  std::string text = welcomeBackClaim;
  DateTime claim;
  if (text.empty()) return false;
  if (DateTimeSerializer::TryParseFromDateTimeString(text, claim, false))
    return Clock::UtcNow() - Dates::Claim("WelcomeBackGiftLastClaim", claim) < TimeSpan::Days(1);
  Log::Warning("WelcomeBackGiftLastClaim is no date: {0}", text);
  return true;
}
