// Coins and gifts: where they come from, and what they are spent on.
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "engine/Log.h"
#include "foundation/prefs/StaticPlayerPref.h"

void EventManager::EarnVirtualCurrency(std::string itemName, std::string giftType, int amount, int step,
                                       std::string rewardType, int eventStage, bool isMiniGameLevel) {
  Texts texts{{"item_name", itemName}, {"virtual_currency_name", giftType}};
  if (!rewardType.empty()) texts.emplace_back("RewardType", rewardType);
  auto integers = DefaultParametersIntStringCopy();
  // In a mini game its own number and revision replace the default parameters altogether, so
  // whatever both cases need has to be appended after this. If the flag is set but no mini game
  // answers, the defaults stay.
  if (auto game = isMiniGameLevel ? LevelAnalytics::CurrentMiniGame.Ask() : std::nullopt)
    integers = {{"level", game->Number},
                {"LastOpenedLevel", StaticPlayerPref::LastOpenedLevel()},
                {"RevisionNumber", game->RevisionNumber},
                {ParameterLevelName, MiniGameParameter}};
  integers.emplace_back("value", amount);
  // Stage and step may be 0, which is sent; only negative values mean that there is none.
  if (eventStage >= 0) integers.emplace_back("ParameterEventStage", eventStage);
  if (step >= 0) integers.emplace_back("step", step);
  SendEvent("earn_virtual_currency", texts, integers);
}

void EventManager::SpendVirtualCurrency(std::string itemName, int value, int currentGameField) {
  // Returning here also skips the log line that SendEvent would write, so before the service is
  // ready spending leaves no trace, while earning is still logged.
  if (!IsReady()) return;
  SendEvent("spend_virtual_currency", {{"item_name", itemName}, {"virtual_currency_name", "Coin"}},
            DefaultParametersIntStringCopy({{"CurrentGameField", currentGameField},
                                            {"PlayOnCount", LevelAnalytics::CurrentLevel.Ask().FailCount},
                                            {"value", value}}));
}

void EventManager::AnalyticsGemsShopOpen() {
  SendEvent("GemsShop_Open", {}, {{"DefaultValue", 1}, {"level", CurrentLevel()}});
}
void EventManager::AnalyticsGemsShopBuyClick() {
  SendEvent("GemsShop_BuyClick", {}, {{"DefaultValue", 1}, {"level", CurrentLevel()}});
}

// --- what levels and the map tell
static auto won = LevelAnalytics::CoinsWon.Always([](int coins) {
  // Asked here because EarnVirtualCurrency looks for a mini game only when told to. The -1, the
  // empty text and the second -1 leave out step, kind of reward and stage.
  bool isMiniGame = LevelAnalytics::CurrentMiniGame.Ask().has_value();
  EventManager::EarnVirtualCurrency("LevelWin", "Coin", coins, -1, "", -1, isMiniGame);
});
// The ball's name goes where the currency's name stands otherwise, always with an amount of 1.
static auto ball = LevelAnalytics::BallEarned.Always(
    [](std::string item, std::string kind) { EventManager::EarnVirtualCurrency(item, kind, 1); });
static auto gift = LevelAnalytics::GiftEarned.Always(
    [](std::string item, GiftAmount what) { EventManager::EarnVirtualCurrency(item, NameOf(what.type), what.amount); });
// A type "X" is reported as the item "Events_X", and the number of passed steps goes out as
// "step".
static auto eventGift = LevelAnalytics::DailyEventGiftEarned.Always([](std::string type, int step, GiftAmount what) {
  EventManager::EarnVirtualCurrency("Events_" + type, NameOf(what.type), what.amount, step);
});
// Bound directly, so the order of item, coins and game field must stay the same in the event and
// the method. Outside a level the field's -1 is sent as it is.
static auto spent = LevelAnalytics::CoinsSpent.Always(&EventManager::SpendVirtualCurrency);
