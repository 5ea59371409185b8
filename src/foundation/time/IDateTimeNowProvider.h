// The clocks behind Clock.h: DefaultDateTimeNowProvider, the device's own, and NetworkTimeManager, which players can't
// set wrong while there is a network. DateTimeManager is the latter, for whoever waits for it.
#pragma once
#include "engine/DateTime.h"

class IDateTimeNowProvider {
 public:
  virtual DateTime UtcNow() const = 0;  // a tester's time, if one is set
  DateTime Now() const;                 // in the device's zone
  DateTime Today() const { return Now().Date(); }
  virtual bool IsUsingNetworkTime() const = 0;

 protected:
  ~IDateTimeNowProvider() = default;
};

enum class TestUserTimeOption { NetworkTime, DeviceTime, DeviceTimeAsNetworkTime };

// What testers can change about a clock, and what whoever waits for the network's time needs.
class INetworkTimeManager : public IDateTimeNowProvider {
 public:
  virtual DateTime ActualUtcNow() const = 0;  // whatever a tester has set
  DateTime ActualNow() const;

  virtual std::optional<DateTime> MockUtcNow() const = 0;
  virtual void SetMockUtcNow(std::optional<DateTime> utc) = 0;  // none: the clock's own time again
  virtual TestUserTimeOption TimeOption() const = 0;
  virtual void SetTimeOption(TestUserTimeOption option) = 0;
  virtual double Timeout() const = 0;  // seconds that it waits for the network's time

 protected:
  ~INetworkTimeManager() = default;
};
