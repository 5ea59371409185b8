/*
 * Makes flights from rules and runs them as routines. CreateInOut fills in a flight, InOutRoutine
 * starts its items one after another, and FlyItem takes each through dropping, flying and landing.
 * OnItsWay enters the flight in InOutDict and in the static InOutCheck until its routine ends, and
 * those who wait for all flights go by that count. RunAfterAllFinished looks at the flights' own
 * IsInOutFinished instead.
 */
#include "app/flyins/InOutManager.h"

#include "app/flyins/FlyingItem.h"
#include "foundation/common/TweenSequence.h"

DESCRIBE(InOutBottomBarObject, BarObject, BarObjectType)
DESCRIBE(InOutManager, BarInOutObjectsActive, InOutCheck, IsInProgress, InOutTemplate, ItemParent, DropAnimCurveY,
         zeroDistance, SoundPlayValueForCoins, inOutScaleAnimTime, inOutScaleAnimValue, TestSetupCoinInout, InOutTest,
         giftTypeTemplateMap, OpenBottomBar, OpenBottomBarAll, CloseBottomBar, RequestCloseBottomBar,
         AddInOutBarObjectCount, IncreaseInOutBarObjectCount, BarInOut, BarInOutObjects, BarInOutText, isBarInOutActive,
         currentLvlBtnOffset, maxAmountParticles, maxAmountObjects, scaleMultiplier, movement, curve, scale,
         _particleInOutCount, _objectInOutCount, GetInOutFinished, GetInOutEndTransform)

std::shared_ptr<InOutPrefs> InOutManager::CreateInOut(int giftAmount, Vector2 start, Vector2 end, const InOutRule& rule,
                                                      Sprite sprite) {
  inOutRule = rule;
  auto flight = std::make_shared<InOutPrefs>();
  // The rule goes in first, so that what the caller gives can replace its values. Of 8 items asked
  // for under a rule with a maximum of 5, 5 fly.
  flight->Apply(rule);
  if (sprite) flight->InOutSprite = sprite;
  flight->StartPosition = start;
  flight->EndPosition = end;
  flight->MaxAmount = std::min(giftAmount, rule.MaxAmount);
  return flight;
}

Vector2 InOutManager::PlaceOf(Ref<Object> object) const {
  // Positions mean the same only under one camera, so one seen by another is converted to that of
  // ItemParent. If either has none, the position is returned as it is.
  auto camera = Camera::Of(object), own = Camera::Of(ItemParent);
  if (!camera || !own || camera == own) return object->Position();
  return camera->Convert(object->Position(), own);
}

// --- what is on its way
// A flight counts for as long as this lives. That ends with its routine, also when the manager is hidden or destroyed.
class OnItsWay {
 public:
  OnItsWay(InOutManager& manager, std::shared_ptr<InOutPrefs> flight) : manager(&manager), id(flight->ID) {
    manager.InOutDict[id] = flight;
    ++InOutManager::InOutCheck;
  }
  ~OnItsWay() {
    // The manager may be gone by now, and its dictionary with it. The static count outlives it and
    // has to be lowered in any case.
    if (manager) manager->InOutDict.Remove(id);
    --InOutManager::InOutCheck;
  }
  OnItsWay(const OnItsWay&) = delete;

 private:
  Ref<InOutManager> manager;
  int id;
};

bool InOutManager::IsInProgress() const { return _particleInOutCount > 0 || _objectInOutCount > 0 || InOutCheck != 0; }

Running InOutManager::StartInOutRoutine(std::shared_ptr<InOutPrefs> flight) {
  return Run(InOutRoutine(std::move(flight)));
}

Routine InOutManager::InOutRoutine(std::shared_ptr<InOutPrefs> flight) {
  OnItsWay onItsWay(*this, flight);
  flight->IsInOutFinished = false;
  flight->StartActions.Raise();
  flight->BeforeActions.Raise();

  // CurrentAmount is the index that a new item takes, so it goes up only after StartItem. Without
  // a SpawnDelay all items start in the same frame.
  for (; flight->CurrentAmount < flight->MaxAmount; ++flight->CurrentAmount) {
    flight->InProgressActions.Raise();
    StartItem(flight);
    if (flight->SpawnDelay != 0) co_await Seconds(flight->SpawnDelay);
  }
  flight->AfterParticleSpawnActions.Raise();
  // Items count from when they are made until they are destroyed, so this also waits for those
  // that have yet to appear or that found no path.
  co_await Until([f = flight.get()] { return f->CurrentlyInMotionCheck < 1; });

  flight->AfterActions.Raise();
  // The flight still counts as on its way while these run: IsInOutFinished is set after them, and
  // InOutCheck falls only when the routine ends.
  flight->FinishActions.Raise();
  flight->IsInOutFinished = true;
}

void InOutManager::StartItem(std::shared_ptr<InOutPrefs> flight) {
  switch (flight->MovementType) {
    case MovementType::Linear:
    case MovementType::Curve:
    case MovementType::DropToGroundAndLinear:
    case MovementType::DropToGroundAndCurve:
    case MovementType::Scale:
      Run(FlyItem(std::make_shared<FlyingItem>(flight)));
      break;
    default:
      Log::Error("Selected Movement type is not defined! Returning null!");
  }
}

// The routine holds the item, so the item is destroyed and stops counting when the routine ends,
// whether it lands or not.
Routine InOutManager::FlyItem(std::shared_ptr<FlyingItem> item) {
  auto flight = item->flight;
  auto way = flight->MovementType;
  if (flight->BeforeSpawnWaitTime != 0) co_await Seconds(flight->BeforeSpawnWaitTime);
  item->Appear();

  if (way == MovementType::DropToGroundAndLinear || way == MovementType::DropToGroundAndCurve) co_await Drop(item);
  item->SetOff();
  if (flight->SpeedChangeFirstWaitTime != 0) co_await Seconds(flight->SpeedChangeFirstWaitTime);
  if (way == MovementType::DropToGroundAndCurve) flight->AfterDropStartActions.Raise();

  if (way == MovementType::Linear || way == MovementType::DropToGroundAndLinear) co_await FlyStraight(item);
  else if (item->BeginPath()) co_await FollowPath(item);
  else co_return;
  item->Land();
}

Routine InOutManager::Drop(std::shared_ptr<FlyingItem> item) {
  auto& flight = *item->flight;
  item->BeginDrop();
  // A drop time of 0 skips the loop, and with it the division. Otherwise the part begins at 0 and
  // stays below 1.
  for (float time = 0; time < flight.DropMaxTime; time += Time::Delta()) {
    item->Drop(time / flight.DropMaxTime);
    co_await EndOfFrame();
  }
  if (flight.DropAfterWaitTime != 0) co_await Seconds(flight.DropAfterWaitTime);
}

Routine InOutManager::FlyStraight(std::shared_ptr<FlyingItem> item) {
  while (!item->HasArrived()) {
    item->FlyStraight(Time::Delta());
    // Also waits after the step that arrives, so the item is seen on its target for a frame before
    // it lands.
    co_await EndOfFrame();
  }
}

Routine InOutManager::FollowPath(std::shared_ptr<FlyingItem> item) {
  auto& flight = *item->flight;
  float speed = flight.StartSpeed;
  // The speed grows by the frame, and time runs by it. It has to carry time forward, or the loop
  // doesn't end.
  for (float time = 0; time < flight.CurveMaxTime; speed += flight.SpeedChangeAmount) {
    item->FollowPath(time / flight.CurveMaxTime);
    time += Time::Delta() * speed;
    co_await EndOfFrame();
  }
  // The loop can stop short: if time goes from 0.97 to 1.02 of 1, the last part shown was 0.97.
  // This puts the item on its end.
  item->FollowPath(1);
  co_await EndOfFrame();
}

// --- waiting for them
Running InOutManager::WaitInoutAndDo(Function<void()> action) { return Run(WaitAndDo(std::move(action))); }

Routine InOutManager::WaitAndDo(Function<void()> action) {
  // Waits for the common count, so flights that begin in the meantime hold the action back as
  // well.
  co_await Until(&GetInOutFinished);
  if (action) action();
}

static bool AreFinished(const std::vector<std::shared_ptr<InOutPrefs>>& flights) {
  // True for an empty list, so with no flights the callback waits for the delay alone.
  return std::all_of(flights.begin(), flights.end(), [](auto& flight) { return flight->IsInOutFinished; });
}

Running InOutManager::RunAfterAllFinished(std::vector<std::shared_ptr<InOutPrefs>> flights, Function<void()> callback,
                                          float delay) {
  // Runs on the manager, so the wait doesn't depend on an object of the caller.
  return Instance->Run(Instance->WaitForAll(std::move(flights), std::move(callback), delay));
}

Routine InOutManager::WaitForAll(std::vector<std::shared_ptr<InOutPrefs>> flights, Function<void()> callback,
                                 float delay) {
  while (!AreFinished(flights)) co_await NextFrame();
  if (delay > 0) co_await Seconds(delay);
  if (callback) callback();
}

Running InOutManager::StartInOutWatchdog(float time) {
  // After 3, a call with 2 does nothing and returns an empty handle. A call with 5 stops the first
  // wait and checks 5.5 seconds from then.
  if (time <= LongestWatchDogTime) return {};
  LongestWatchDogTime = time;
  InOutWatchDog.Stop();
  return InOutWatchDog = Run(ClearStaleCount(time + 0.5f));
}

Routine InOutManager::ClearStaleCount(float after) {
  co_await Seconds(after);
  // A flight that is still listed keeps the count as it is. Otherwise 2 becomes 0, and a count
  // below 0 is left alone. Counts raised through IncreaseInOutCheck aren't listed, so they are
  // cleared too.
  if (InOutDict.IsEmpty()) InOutCheck = std::min(InOutCheck, 0);
}
