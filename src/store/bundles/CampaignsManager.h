// Bundles: packages that the map offers for a few hours, at a discount. The more a player has bought at once, the
// larger they are. After a purchase there is none for 12 hours.
#pragma once
#include "engine/DateTime.h"
#include "foundation/common/SlowBehaviour.h"
#include "store/bundles/CampaignHeroAndDayPrefs.h"

class CampaignsManager : public LastingSingleton<CampaignsManager, SlowBehaviour> {
 public:
  // --- the bundle whose turn it is
  CampaignEnum campaignType = CampaignEnum::BLANK;
  const Campaign* CurrentCampaign() const;  // what the economy says of it; none if it isn't to be sold
  TimeSpan RemainingCampaignTime() const;
  static Heroes Hero();
  static SpecialDaysEnum SpecialDay();

  bool IsOffered() const;  // to this player, now
  void OpenCampaignPopup();

  static inline Event<bool()> IsDailyGiftWaiting;  // no bundle opens by itself before that

  // --- what changes it
  void CheckCurrentCampaign();  // on the map: is it another one's turn?
  void CalculateCampaignTypeFromBuyerStatus();
  void SetCampaignType(CampaignEnum kind);  // another one has another hero
  static void CampaignPurchased();          // begins the 12 hours

 private:
  void SlowUpdate() override { CheckCurrentCampaign(); }
  DateTime campaignStartDateTime, campaignEndDateTime;
};
