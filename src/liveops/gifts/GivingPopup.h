// A window that gives. It stays until its gifts have flown out of it. However the player closes it, they are claimed,
// unless they are still to be earned.
#pragma once
#include "app/goods/GiftLabels.h"
#include "app/goods/Goods.h"
#include "app/popups/PopupEnums.h"

class GivingPopup : public PopupEnums {
 public:
  void ClaimGifts();  // once for each opening

 protected:
  static void HideEmpty(const std::vector<Ref<Object>>& rows);  // of places, none of which has a gift
  static Giving FromLabels(InOutRule InOutRules::*rule, const GiftLabels& labels);  // each gift leaves its own

  bool IsClaimed() const { return isClaimed; }
  virtual void ShowGifts() = 0;
  virtual bool CanClaim() const { return true; }
  virtual void Earn() = 0;       // marks them as given and owes them, in this frame
  virtual Routine LetFly() = 0;  // until all have landed

 private:
  Ref<Group> claimLook;  // of its button, which is pale once it has been of use
  void OnShown() final;
  bool IsReadyToClose(WindowEnd how) final;
  Routine GiveAndClose();
  bool isClaimed = false;
  Running giving;
};
