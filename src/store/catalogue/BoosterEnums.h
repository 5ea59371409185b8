// The place of one kind of gift in a package: its picture, and how many there are or for how long.
#pragma once
#include "engine/Text.h"
#include "foundation/rewards/GiftAmount.h"

class BoosterEnums : public Component {
 public:
  GiftType boosterType = GiftType::None;  // also shows the same without limit
  Ref<Picture> icon;                      // none: the card has a picture of its own
  Ref<Label> countText;

  void Show(GiftAmount gift);
  static void ShowAll(Ref<Object> below, const std::vector<GiftAmount>& gifts);  // places without a gift hide
  static Ref<BoosterEnums> Find(Ref<Object> below, GiftType kind);
};
