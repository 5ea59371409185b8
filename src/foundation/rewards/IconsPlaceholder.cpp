/*
 * Makes the first placeholder that wakes the shared Instance and finds the sprite for a kind.
 * Where ToIcon throws, GetRewardSprite gives an empty sprite.
 */
#include "foundation/rewards/IconsPlaceholder.h"

#include "foundation/rewards/GiftTypeExtensions.h"

DESCRIBE(IconsPlaceholder, Icons, discoDiscoCombineSprite, movesSprite, starSprite, firstTrySprite, brokenLife)

void IconsPlaceholder::OnAwake() {
  if (!Instance) Instance = this;
}

Sprite IconsPlaceholder::GetRewardSprite(GiftType kind) const {
  auto* icon = IsLifeType(kind) ? nullptr : Find(kind);
  if (icon) return *icon;
  // None is an ordinary empty slot and isn't reported.
  if (kind != GiftType::None) Log::Error("Error: Cannot find a sprite for {0}", kind);
  return {};
}
