// Flights that developers call for, to see how they look.
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "foundation/rewards/GiftTypeExtensions.h"

void InOutManager::TestSetupCoinInout(int imageCount) {
  auto target = GetInOutEndTransform(GiftType::Coin);
  // Without a target the coins fly to the origin of the world, which is also where they start.
  Vector2 end = target ? target->Position() : Vector2();
  auto flight = CreateInOut(imageCount, {}, end, dailyRewardInOutRule, ToIcon(GiftType::Coin));
  BindCounter(*flight, GiftType::Coin, 1000);
  flight->Play();
}

void InOutManager::InOutTest() {
  // A copy, so that the larger amount stays out of the manager's own rule. CreateInOut takes the
  // smaller of the amount asked for and the rule's maximum, so both have to be 700.
  InOutRule rule = harvestFromFieldScreenInOutRule;
  rule.MaxAmount = 700;
  // A point up to 3 from the origin, turned to a random angle around it.
  Vector2 start = Vector2{Random::Range(0.0f, 3.0f), 0}.Turned(Random::Range(0.0f, 360.0f));
  auto flight = CreateInOut(rule.MaxAmount, start, {4, 9.8f}, rule);
  auto tell = [](Event<>& hook, const char* line) { hook.Always([line] { Log::Error(line); }); };
  tell(flight->StartActions, "This is StartAction");
  tell(flight->BeforeActions, "This is BeforeActions");
  tell(flight->InProgressActions, "This is InProgressActions");
  tell(flight->ForEachParticleStartActions, "This is ForEachParticleStartActions");
  tell(flight->ForEachParticleStopActions, "This is ForEachParticleStopActions");
  tell(flight->FinishActions, "This is FinishActions");
  flight->Play();
}
