// A card of the store: a pack, what is in it, and the button with its price that buys it.
#pragma once
#include "engine/View.h"
#include "foundation/remote/InApp.h"

class ButtonListeners;
struct Product;

class InappEnums : public Component {
 public:
  InAppEnum inappType = InAppEnum::BLANK;
  Ref<Stack> gifts;  // of BoosterEnums
  Ref<ButtonListeners> buy;
  Ref<Label> price;

  const Product& Sold() const;
  bool ShowContents(int giftsInLine);  // false: there is nothing in it, so nobody may buy it
  void ShowPrice();
};
