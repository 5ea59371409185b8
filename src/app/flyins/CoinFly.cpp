#include "app/flyins/CoinFly.h"

#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "foundation/rewards/GiftTypeExtensions.h"

DESCRIBE(CoinFly, PlayInOut)

void CoinFly::PlayInOut(Ref<Object> start, Ref<Object> end) {
  auto& rule = InOutManager::Instance->coinFlyToMenuPlay;
  auto flight = InOutManager::Instance->CreateInOut(rule.MaxAmount, start->Position(), end->Position(), rule,
                                                    ToIcon(GiftType::Coin));
  flight->Play();
}
