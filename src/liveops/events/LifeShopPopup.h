// Fills up the lives for coins, and leads to those that friends have sent.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Interface.h"
#include "engine/Text.h"

class LifeShopPopup : public PopupEnums {
 public:
  Ref<Label> title;
  Ref<Button> buyButton;
  Ref<Label> buyButtonText;           // the price
  Ref<Object> activeLifeBankButton;   // for who is in a team or has lives in the bank, with their number
  Ref<Object> passiveLifeBankButton;  // for the others: says how to get some
  Ref<Object> lifeBankBadge;
  Ref<Label> lifeBankCount;
  Ref<Object> rewardedVideoButton;   // for who has no life
  int rewardedGiftCount = 1;         // lives that a video brings
  std::vector<Ref<Picture>> Hearts;  // one for each life that there can be, lit or not
  Sprite LitHeart, UnlitHeart;
  Ref<Picture> Lamb;
  Sprite CalmLamb, SadLamb;  // sad without a life

  void Buy();
  void WatchVideo();
  void OpenLifeBank();
  void ShowTeamHint();
  static inline Event<bool()> IsInTeam;  // the player: teams answer

 private:
  void OnShown() override;
  void OnDisabled() override;
  void OnLifeDataChanged(struct LifeData lives);
  int price = 0;  // that it shows: a newer one may come meanwhile
};

// Lives that friends have sent wait here until the player takes them.
class LifeBankPopup : public PopupEnums {
 public:
  Ref<Label> currentLifeText, lifeBankText;
  Ref<Button> activeAddLifeButton;
  Ref<Button> passiveAddLifeButton;  // in its place when none can be taken: closes
  Ref<Object> askForLivesButton;     // leads to the team; not in a level

  void TransferLives();
  void Close();  // and on to a level, or back to the shop

 private:
  void OnShown() override;
  void Show(struct LifeData lives);
  int lifeCountHolder = 0;  // when it opened
};
