// The pictures of all gifts. A scene that shows gifts has the template foundation/rewards/Icons in it.
#pragma once
#include "engine/Component.h"
#include "foundation/rewards/GiftType.h"

class IconsPlaceholder : public Component {
 public:
  static inline Ref<IconsPlaceholder> Instance;  // the first; others can be there and aren't used

  const Sprite* Find(GiftType kind) const;      // nullptr if the kind has none
  Sprite GetRewardSprite(GiftType kind) const;  // an empty one for lives, which have views of their own

  Sprite rocketSprite, crossRocketSprite, bombSprite, discoSprite, discoDiscoCombineSprite;
  Sprite pickaxeSprite, rakeSprite, paintbucketSprite;
  Sprite coinSprite, freePlaySprite, reduceHarvestTimeSprite;
  Sprite discoUnlimited, rocketUnlimited, bombUnlimited;
  Sprite movesSprite, starSprite, firstTrySprite;
  Sprite singleLife, unlimitedLife, brokenLife;
  Sprite extraOneMove, extraThreeMoves, extraFiveMoves;

 private:
  void OnAwake() override;
};
