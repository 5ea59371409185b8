// Coins are worth ten times what they were in older versions: who has played one has a tenth of them left, and gets a
// gift for it.
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "liveops/gifts/MapGift.h"

using Key = PlayerPrefsEnums;

static const Stored<int> isGiven{"ConstantConceptGift"};  // or there is none for this player
static const Stored<int> areCoinsConverted{"ConstantConceptCoinsConverted"};

class PermanentConceptGiftManager : public MapGift {
 public:
  PermanentConceptGiftManager()
      : MapGift("ConceptGift", &GameWindows::PermanentConceptGift, &InOutRules::permanentConceptGiftInOutRule) {}

  static void Refresh() { isGiven.Delete(); }  // for developers: it can be given again
  static bool CanGiveReward() { return isGiven < 1; }
  static int CalculateGift(int level, int coins);

 private:
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(Key::coinTotal); }
  static int GiftCount() { return CalculateGift(StaticPlayerPref::LastOpenedLevel() + 1, Coins()); }

  void OnStart() override {
    bool isNewPlayer = PlayerPrefsManager::GetPrefValue<int>(Key::sessionCount) < 2;
    if (isNewPlayer) isGiven = 1;
    if (!CanGiveReward()) return;
    if (areCoinsConverted == 0) ConvertCoins();
    if (GiftCount() < 1) isGiven = 1;  // coins that are earned from now on need none
  }
  static void ConvertCoins() {
    int coins = Coins();
    if (coins > 10) PlayerPrefsManager::SetPrefValue(Key::coinTotal, coins / 10 + (coins % 10 >= 5));
    areCoinsConverted = 1;
  }

  std::vector<GiftAmount> Due() const override {
    if (!CanGiveReward() || GiftCount() < 1) return {};
    return {{GiftType::Coin, GiftCount()}};
  }
  void MarkAsGiven(const std::vector<GiftAmount>&) override { isGiven = 1; }
};
DESCRIBE(PermanentConceptGiftManager, Refresh, CanGiveReward, CalculateGift)

int PermanentConceptGiftManager::CalculateGift(int level, int coins) {
  static constexpr float multipliers[] = {40 / 11.0f, 40 / 13.0f, 40 / 16.0f, 40 / 19.0f,
                                          40 / 23.0f, 40 / 27.0f, 40 / 33.0f};
  static constexpr int constantGift = 1200;  // beyond these concepts
  auto concept_ = std::size_t(EditorClassInitializer::Instance->GetConceptIndexFromLevel(level));
  if (concept_ >= std::size(multipliers)) return constantGift;
  return GetRoundedNumber(multipliers[concept_] * float(coins) - float(coins));
}
