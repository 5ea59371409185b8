/*
 * Converts old coins to a tenth once, then offers a gift that makes up for it, sized by the
 * concept of the player's next level and the coins left. OnStart settles whether this player gets
 * one at all. From then on Due works out the amount afresh at each call, until MarkAsGiven sets
 * isGiven.
 */
#include "liveops/gifts/PermanentConceptGiftManager.h"

#include "app/popups/WindowManager.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "liveops/gifts/GiftPopup.h"

using Key = PlayerPrefsEnums;

static const Stored<int> isGiven{"ConstantConceptGift"};  // or there is none for this player
static const Stored<int> areCoinsConverted{"ConstantConceptCoinsConverted"};

DESCRIBE(PermanentConceptGiftManager, Refresh, CanGiveReward, CalculateGift, CalculateGiftAndOpenPopup)

using Manager = PermanentConceptGiftManager;
static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(Key::coinTotal); }
static int GiftCount() { return Manager::CalculateGift(StaticPlayerPref::LastOpenedLevel() + 1, Coins()); }

Manager::PermanentConceptGiftManager()
    : MapGift("ConceptGift", &GameWindows::PermanentConceptGift, &InOutRules::permanentConceptGiftInOutRule) {}
void Manager::Refresh() { isGiven.Delete(); }
bool Manager::CanGiveReward() { return isGiven < 1; }

static void ConvertCoins() {
  int coins = Coins();
  // Divides by ten and rounds half up: 1234 becomes 123, 1235 becomes 124. Ten coins or fewer stay
  // as they are.
  if (coins > 10) PlayerPrefsManager::SetPrefValue(Key::coinTotal, coins / 10 + (coins % 10 >= 5));
  // Set even if nothing was changed, or coins earned later would be divided at another start.
  areCoinsConverted = 1;
}
void Manager::OnStart() {
  bool isNewPlayer = PlayerPrefsManager::GetPrefValue<int>(Key::sessionCount) < 2;
  if (isNewPlayer) isGiven = 1;
  if (!CanGiveReward()) return;
  // Has to come before GiftCount, which reads the coins that are left after the conversion.
  if (areCoinsConverted == 0) ConvertCoins();
  if (GiftCount() < 1) isGiven = 1;  // coins that are earned from now on need none
}

std::vector<GiftAmount> Manager::Due() const {
  int count = askedFor.value_or(GiftCount());
  if (!CanGiveReward() || count < 1) return {};
  return {{GiftType::Coin, count}};
}
void Manager::MarkAsGiven(const std::vector<GiftAmount>&) {
  isGiven = 1;
  askedFor.reset();
}

void Manager::CalculateGiftAndOpenPopup(int level, int coins) {
  // The given level and coins stand in for the player's own in Due until the gift is claimed.
  // isGiven still counts, so Refresh may be needed first.
  askedFor = CalculateGift(level, coins);
  if (Due().empty()) return Log::Warning("Level {0} with {1} coins brings no gift", level, coins);
  auto& windows = *WindowManager::Instance;
  windows.CloseAllWindows();
  (windows.*Window)->Get<GiftPopup>()->gift = this;
  windows.OpenWindow(windows.*Window, WindowOpenOrders::TopPriority);
}

int Manager::CalculateGift(int level, int coins) {
  static constexpr float multipliers[] = {40 / 11.0f, 40 / 13.0f, 40 / 16.0f, 40 / 19.0f,
                                          40 / 23.0f, 40 / 27.0f, 40 / 33.0f};
  static constexpr int constantGift = 1200;  // beyond these concepts
  // The cast makes a negative index huge, so it takes the constant gift as well.
  auto concept_ = std::size_t(EditorClassInitializer::Instance->GetConceptIndexFromLevel(level));
  if (concept_ >= std::size(multipliers)) return constantGift;
  // The gift is the difference to the multiplied sum: in the first concept 500 coins times 40/11
  // are about 1818, less 500 leaves about 1318 before rounding.
  return GetRoundedNumber(multipliers[concept_] * float(coins) - float(coins));
}
