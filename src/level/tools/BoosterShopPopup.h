// Sells three of a booster for coins: of a tool within a level, or of a special ball before one.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/View.h"
#include "foundation/rewards/GiftType.h"

class BoosterShopPopup : public PopupEnums {
 public:
  // What is on sale. At most one is given; without any only the price is shown anew.
  void SetImagesAndTexts(Boosters bottomBooster, SpecialBallType menuPlayBooster);
  void SetCoinAmounts();
  void Buy();  // once an opening. Who has too few coins is shown the store.

  // Of a tool, straight from the level: the coins must be more than its price.
  static void BuyDirectly(Boosters tool);

  Boosters bottomPublicBooster = Boosters::None;
  SpecialBallType menuPlayPublicBooster = SpecialBallType::Blank;

  Ref<Picture> boostIcon;
  Ref<Label> title, description, boosterPriceField;

 private:
  void OnShown() override;
  GiftType OnSale() const;
  void Show(GiftType kind);
  void OfferCoins();
  std::optional<int> price;  // that it shows: a newer one may come meanwhile
};
