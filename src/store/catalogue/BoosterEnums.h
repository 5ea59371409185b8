// The place of one kind of gift in a package: its picture, and how many there are or for how long.
#pragma once
#include "engine/Text.h"
#include "foundation/rewards/GiftAmount.h"

class BoosterEnums : public Component {
 public:
  GiftType boosterType = GiftType::None;
  Ref<Picture> icon;  // none: the card has a picture of its own
  Ref<Label> countText;

  void Show(GiftAmount gift);
  // Each in its place. Those that have none come into the rows, in their order. Places without a gift hide.
  static void ShowAll(Ref<Object> below, const std::vector<GiftAmount>& gifts);
  static Ref<BoosterEnums> Find(Ref<Object> below, GiftType kind);  // among those that are shown
};

class BoosterRow : public Component {  // has a place for each gift that comes
 public:
  Template Place;
};
