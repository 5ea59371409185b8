// The window in which the player claims what was bought in the store or in a bundle. Claims brings it, once for each
// purchase.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Interface.h"
#include "store/purchase/Receipt.h"

class CampaignsClaimScreen : public PopupEnums {
 public:
  void Claim();
  static inline Event<> OnClaimCompleted;  // claimed; the goods are on their way
  void ClaimTest();                        // for testers: gives what is in a large pack, without a purchase

  std::vector<Ref<Stack>> rows;  // of BoosterEnums
  Ref<Object> removeAdsObject;   // says that there are no more ads

 private:
  void OnShown() override;
  void OnDisabled() override;
  Routine GiveAndClose();
  Giving HowToGive() const;
  Receipt current;
  bool _isClaimed = false;
};
