// What a tester has set, asked by the clocks before anybody reads them.
#pragma once
#include "engine/Event.h"
#include "foundation/time/IDateTimeNowProvider.h"

struct TestersTime {
  static inline Event<std::optional<DateTime>()> MockUtcNow;
  static inline Event<TestUserTimeOption()> Option;
};

// The device's clock itself, for what takes its time while the game runs: a tester's time stands still.
class PassingTime final : public IDateTimeNowProvider {
 public:
  DateTime UtcNow() const override { return DeviceClock::UtcNow(); }
  bool IsUsingNetworkTime() const override { return false; }
};
inline const PassingTime passingTime;
