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
  using Icons = IconsPlaceholder;
  static constexpr std::pair<GiftType, Sprite Icons::*> icons[] = {
      {GiftType::Pickaxe, &Icons::pickaxeSprite},
      {GiftType::Rake, &Icons::rakeSprite},
      {GiftType::Paintbucket, &Icons::paintbucketSprite},
      {GiftType::Rocket, &Icons::rocketSprite},
      {GiftType::Bomb, &Icons::bombSprite},
      {GiftType::Disco, &Icons::discoSprite},
      {GiftType::Coin, &Icons::coinSprite},
      {GiftType::FreePlay, &Icons::freePlaySprite},
      {GiftType::CrossRocket, &Icons::crossRocketSprite},
      {GiftType::HarvestHalfTime, &Icons::reduceHarvestTimeSprite},
      {GiftType::UnlimitedRocket, &Icons::rocketUnlimited},
      {GiftType::UnlimitedBomb, &Icons::bombUnlimited},
      {GiftType::UnlimitedDisco, &Icons::discoUnlimited},
      {GiftType::SingleLife, &Icons::singleLife},
      {GiftType::UnlimitedLife, &Icons::unlimitedLife},
      {GiftType::ExtraFiveMoves, &Icons::extraFiveMoves},
      {GiftType::ExtraOneMove, &Icons::extraOneMove},
      {GiftType::ExtraThreeMoves, &Icons::extraThreeMoves},
  };
  for (auto [known, icon] : icons)
    if (known == kind) return &(this->*icon);
  return nullptr;
}

Sprite IconsPlaceholder::GetRewardSprite(GiftType kind) const {
  auto* icon = IsLifeType(kind) ? nullptr : Find(kind);
  if (icon) return *icon;
  if (kind != GiftType::None) Log::Error("Error: Cannot find a sprite for {0}", kind);
  return {};
}
