// What a harvest brings, before the player claims it. A video doubles it.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/View.h"

class HarvestInfoPopup : public PopupEnums {
 public:
  std::vector<Ref<Picture>> cropsUnlocked;  // in the basket: the newest first
  Ref<Label> coinAmount, doubleCoinAmount;
  Ref<Object> doubleCoinButton;  // while a video is ready

  void ShowDoubleCoin();  // if a video can bring it

 private:
  void OnShown() override;
  void FillBasket();
  Routine CountCoins(int coins);
};
