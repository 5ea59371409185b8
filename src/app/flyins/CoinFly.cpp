/*
 * Starts a flight of coin icons between the places of two objects, with as many items as the
 * manager's coinFlyToMenuPlay rule allows.
 */
#include "app/flyins/CoinFly.h"

#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "foundation/rewards/GiftTypeExtensions.h"

DESCRIBE(CoinFly, PlayInOut)

void CoinFly::PlayInOut(Ref<Object> start, Ref<Object> end) {
  auto& manager = *InOutManager::Instance;
  auto& rule = manager.coinFlyToMenuPlay;
  auto flight =
      manager.CreateInOut(rule.MaxAmount, manager.PlaceOf(start), manager.PlaceOf(end), rule, ToIcon(GiftType::Coin));
  flight->Play();
}
