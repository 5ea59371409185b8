#include "foundation/rewards/IconsPlaceholder.h"

#include "foundation/rewards/GiftTypeExtensions.h"

DESCRIBE(IconsPlaceholder, rocketSprite, crossRocketSprite, bombSprite, discoSprite, discoDiscoCombineSprite,
         pickaxeSprite, rakeSprite, paintbucketSprite, coinSprite, freePlaySprite, reduceHarvestTimeSprite,
         discoUnlimited, rocketUnlimited, bombUnlimited, movesSprite, starSprite, firstTrySprite, singleLife,
         unlimitedLife, brokenLife, extraOneMove, extraThreeMoves, extraFiveMoves)

void IconsPlaceholder::OnAwake() {
  if (!Instance) Instance = this;
}

const Sprite* IconsPlaceholder::Find(GiftType kind) const {
  switch (kind) {
    case GiftType::Pickaxe:
      return &pickaxeSprite;
    case GiftType::Rake:
      return &rakeSprite;
    case GiftType::Paintbucket:
      return &paintbucketSprite;
    case GiftType::Rocket:
      return &rocketSprite;
    case GiftType::Bomb:
      return &bombSprite;
    case GiftType::Disco:
      return &discoSprite;
    case GiftType::Coin:
      return &coinSprite;
    case GiftType::FreePlay:
      return &freePlaySprite;
    case GiftType::CrossRocket:
      return &crossRocketSprite;
    case GiftType::HarvestHalfTime:
      return &reduceHarvestTimeSprite;
    case GiftType::UnlimitedRocket:
      return &rocketUnlimited;
    case GiftType::UnlimitedBomb:
      return &bombUnlimited;
    case GiftType::UnlimitedDisco:
      return &discoUnlimited;
    case GiftType::SingleLife:
      return &singleLife;
    case GiftType::UnlimitedLife:
      return &unlimitedLife;
    case GiftType::ExtraFiveMoves:
      return &extraFiveMoves;
    case GiftType::ExtraOneMove:
      return &extraOneMove;
    case GiftType::ExtraThreeMoves:
      return &extraThreeMoves;
    default:
      return nullptr;
  }
}

Sprite IconsPlaceholder::GetRewardSprite(GiftType kind) const {
  auto* icon = IsLifeType(kind) ? nullptr : Find(kind);
  if (icon) return *icon;
  if (kind != GiftType::None) Log::Error("Error: Cannot find a sprite for {0}", kind);
  return {};
}
