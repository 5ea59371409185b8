// The device's clock, or a tester's time. Most countdowns of the game read it. It never asks the network.
#pragma once
#include "engine/Service.h"
#include "foundation/time/TestersTime.h"

class DefaultDateTimeNowProvider : public Entity, public INetworkTimeManager {
 public:
  static inline Service<DefaultDateTimeNowProvider> Instance;

  DateTime UtcNow() const override { return mockUtcNow.value_or(ActualUtcNow()); }
  DateTime ActualUtcNow() const override { return DeviceClock::UtcNow(); }
  bool IsUsingNetworkTime() const override;  // yes, so that whoever waits for the network's time goes on at once
  std::optional<DateTime> MockUtcNow() const override { return mockUtcNow; }
  void SetMockUtcNow(std::optional<DateTime> utc) override;
  TestUserTimeOption TimeOption() const override { return timeOption; }
  void SetTimeOption(TestUserTimeOption option) override { timeOption = option; }
  double Timeout() const override { return 1; }

  // For scenarios.
  void Mock(DateTime utc) { SetMockUtcNow(utc); }
  void Unmock() { SetMockUtcNow({}); }

 private:
  std::optional<DateTime> mockUtcNow = TestersTime::MockUtcNow.Ask();
  TestUserTimeOption timeOption = TestersTime::Option.Ask();
};
