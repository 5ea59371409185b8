// The pictures of all gifts. A scene that shows gifts has the template foundation/rewards/Icons in it.
#pragma once
#include "engine/Complete.h"
#include "engine/Component.h"
#include "foundation/rewards/GiftType.h"

class IconsPlaceholder : public Component {
 public:
  static inline Ref<IconsPlaceholder> Instance;  // the first; others can be there and aren't used

  const Sprite* Find(GiftType kind) const { return Icons.Find(kind); }  // nullptr if the kind has none
  Sprite GetRewardSprite(GiftType kind) const;  // an empty one for lives, which have their views

  Complete<OrderedMap<GiftType, Sprite>, Each<GiftType, GiftType::None, GiftType::Hammer>> Icons;
  Sprite discoDiscoCombineSprite, movesSprite, starSprite, firstTrySprite, brokenLife;  // beside gifts

 private:
  void OnAwake() override;
};
