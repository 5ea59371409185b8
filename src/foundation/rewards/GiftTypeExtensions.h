// What each kind of gift is to the rest of the game: where it is stored, how it looks, and what other features call it.
// Asking for what a kind doesn't have fails.
#pragma once
#include "engine/Content.h"
#include "foundation/rewards/GiftAmount.h"

class GiftPreference;

PlayerPrefsEnums GetPlayerPrefsEnum(GiftType giftType);  // where its amount is added; of unlimited ones: its end time
Sprite ToIcon(GiftType giftType);                        // needs an IconsPlaceholder in the scene

SpecialBallType ToSpecialBall(GiftType giftType);
Boosters ToBooster(GiftType giftType);
GiftType ToGiftType(Boosters boosters);
GiftType ToGiftType(SpecialBallType specialBallType);
GiftType ToGiftType(EventRewards eventRewards);
GiftType UnlimitedToLimited(GiftType giftType);  // UnlimitedBomb: Bomb

bool IsBooster(GiftType giftType);
bool IsSpecialBall(GiftType giftType);
inline bool IsMenuplayBooster(GiftType giftType) { return IsSpecialBall(giftType); }
bool IsUnlimitedBooster(GiftType giftType);
bool IsUnlimited(GiftType giftType);  // lives too
bool IsLifeType(GiftType giftType);

std::string ToGiftAmountString(GiftAmount gift);  // "250", or "3 hrs"
std::string ToGiftAmountString(const GiftPreference& slot);
GiftAmount ToGiftAmount(const GiftPreference& slot);
