// The economy: all that players earn and pay. It lies in content/foundation/economy/GameEconomy.json, and a newer one
// can be downloaded.
#pragma once
#include "engine/Complete.h"
#include "foundation/remote/Campaign.h"
#include "foundation/remote/InApp.h"
#include "foundation/remote/RewardingSystemsData.h"
#include "foundation/rewards/Award.h"
#include "foundation/rewards/GiftTypeExtensions.h"

struct ConceptSources {  // what is earned in a band of levels
  ConceptEnum concept_ = ConceptEnum::Blank;
  int levelWinBase = 0;  // coins for a won level, and those that come on top
  int levelFailed = 0;
  int harvestEachProduct = 0, harvestBase = 0;
  int levelWin3Stars = 0, levelWin2Stars = 0, levelWin1Star = 0;
  int facebookLogin = 0, shareAndLike = 0;
  std::vector<Award> chest;
  std::vector<Award> luckyWheel = std::vector<Award>(8);  // its slices
  std::vector<Award> dailyReward;                         // from the first day on
  std::vector<GiftAmount> updateGifts;
  std::vector<GiftClassList> welcomeBackGifts;  // after 1, 3, 5 and 7 days
  std::vector<PiggyBank> piggyBanks;
  std::vector<EndlessTreasureData> endlessTreasure;
  std::vector<BattlePassData> battlePass;
  std::vector<GiftClassList> teamTournamentRewards;  // from the first place on
  Award rewardVideo{"", true, true, true, ""};
};

struct ConceptSinks {  // what is paid in a band of levels, in coins
  ConceptEnum concept_ = ConceptEnum::Blank;
  int levelPlay = 0;
  // Of three tools or special balls of a kind: "boosterBottom_Pickaxe".
  using Prices = Spread<OrderedMap<GiftType, int>>;
  Complete<Prices, EachThat<&IsBooster>> boosterBottom;
  Complete<Prices, EachThat<&IsSpecialBall>> booster_menuPlay;
  std::optional<int> PriceOf(GiftType kind) const;  // none: it isn't sold
  int playOn1 = 0, playOn2 = 0, playOn3 = 0;        // going on after a lost level: the first, second and third time
  int teamCreate = 0;
  int lifeShop = 0;  // follows from the LifeShop, whatever the data say
};

enum class RewardedVideoRepeatType { ByDay, BySession };

struct GameEconomyClass {
  int version = 0;
  int firstStartAmount = 0;  // coins
  RewardedVideoRepeatType rewardedVideoRepeatType = RewardedVideoRepeatType::ByDay;
  int rewardedVideoRepeatCount = 0;
  float freePlayHelpPlayOn1Multiplier = 0.01f;
  using Concepts = InOrder<"concept", Each<ConceptEnum, ConceptEnum::Blank>>;
  Complete<std::vector<ConceptSources>, Concepts> conceptSources;  // from the chicken on
  Complete<std::vector<ConceptSinks>, Concepts> conceptSinks;      // the same
  std::vector<TotalInApps> conceptInApps;
  std::string campaignDate;  // "24/12/2026"
  std::vector<TotalCampaigns> conceptCampaigns;
  int campaingGroupALifeTime = 0, campaingGroupBLifeTime = 0;  // hours
  std::vector<SpecialDays> specialDays;

  void Check() const;  // fails if there is a list without the row that the game always reads
};

// Keys to play for free have become minutes in which lives last: turns each into so many. Doing it again changes
// nothing.
void TurnKeysToUnlimitedLife(GameEconomyClass& economy, int minutesPerKey);

struct LifeShop {  // what new lives cost
  int price = 0;   // coins, in the first concept
  float inflationPerConcept = 1;
};
bool CanBePaid(LifeShop shop);  // lives are for nothing in no concept, and for more than there is in none
void SetLifeShopPrices(GameEconomyClass& economy, LifeShop shop);

// Only the two leading digits remain: 1234 is 1200. Halves go to the even neighbour: 1250 is 1200, 1350 is 1400.
int GetRoundedNumber(float number);
