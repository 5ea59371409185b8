// The one door through which the game reports what happens: an operation for each event, with the names that the
// services know. Rooms that have a fitting event in LevelAnalytics raise that; it is answered here.
//
// Events go to the analytics service as soon as that is ready, and into the log always.
#pragma once
#include <string>
#include <vector>

#include "analytics/AttributionTokens.h"
#include "engine/Decimal.h"
#include "engine/Storage.h"

class EventManager {
 public:
  using Texts = std::vector<std::pair<std::string, std::string>>;
  using Integers = std::vector<std::pair<std::string, int>>;
  using Reals = std::vector<std::pair<std::string, double>>;
  static void SendEvent(const std::string& eventName, const Texts& texts = {}, const Integers& integers = {},
                        const Reals& reals = {});
  static bool IsReady();  // the analytics service

  // Where the player is: the level, the last one won, the revision of its design, and the kind of level.
  static Integers DefaultParametersIntStringCopy(const Integers& more = {});
  static constexpr auto ParameterLevelName = "ParameterLevelName";
  static constexpr int MiniGameParameter = 2001;
  static int IsChampionParameter();  // 1001 in the champions league, else 0
  static int CurrentLevel();

  // --- coins and gifts. A step or stage below 0 and an empty kind of reward are left out.
  static void EarnVirtualCurrency(std::string itemName, std::string giftType, int amount, int step = -1,
                                  std::string rewardType = "", int eventStage = -1, bool isMiniGameLevel = false);
  static void SpendVirtualCurrency(std::string itemName, int value, int currentGameField);
  static void AnalyticsGemsShopOpen();  // for want of coins, in a lost level
  static void AnalyticsGemsShopBuyClick();

  // --- money
  static inline const Stored<float> TotalRevenue{"TotalRevenue"};  // in US dollars, of purchases and ads
  static void AnalyticsEcommercePurchase(std::string itemId, Decimal price, std::string currency, Decimal usdPrice);
  static void AdRevenueEvent(std::string networkName, std::string adFormat, Decimal revenue,
                             std::string networkPlacement, std::string adUnit);
  static void AnalyticsMonetization(std::string adType, std::string eventType, int timeLag);  // in seconds, if any
  static bool TrySendArpuD1Event();  // the first dollar within two days; true if it was sent

  // --- to other services
  static void AdjustEvent(std::string eventToken);
  static void AdjustEvent(Milestone milestone) { AdjustEvent(AttributionTokens::Of(milestone)); }
  static void AddAdjustEvent(std::string eventToken, Decimal price, std::string currency);
  static void AdjustLevelEvent(int level);
  static void FacebookLevelEvent(int level);

  // --- levels
  static void LevelStartEvent(bool isMiniGameLevel);
  static void EventAssetBalance();
  static void LevelSpecificCompleteEvent();

  // --- players among themselves, and what they see
  static void TeamClaimLifeEvent(int claimedLifeAmount) { EarnVirtualCurrency("ClaimLife", "Life", claimedLifeAmount); }
  static void TeamCreated(std::string teamId, int cost);
  static void UserReportCompleted(std::string completeStatus);
  static void OnInterstititalShownEvent(std::string eventName);
  static void RewardedVideoShow(std::string sourceCode);
  static void AdjustAdId(std::string adId);

  // --- the player's segment
  struct SegmentChange {
    int Segment = 0, PreviousSegment = 0;
    std::string SegmentationType;
    int RemoteConfigVersionNumber = 0;
    int RemainingQuantile = 0, WinRateQuantile = 0;
    double AvgRemainingPoint = 0, WinRate = 0;
  };
  static void SendSegmentationCheckPointsEvent(const SegmentChange& change);
  static void SendLevelWinSegmentParameters(int remainingMove, int remainingPoint, double avgRemainingPoint,
                                            int revisionNumber, int segmentId);
};
