// The clock of whoever needs the network's time where there is one: the NetworkTimeManager on the same object. It also
// keeps the moment at which the player last left the game.
#pragma once
#include "engine/Component.h"
#include "foundation/time/IDateTimeNowProvider.h"

class NetworkTimeManager;

class DateTimeManager : public LastingSingleton<DateTimeManager>, public INetworkTimeManager {
 public:
  DateTime UtcNow() const override;
  DateTime ActualUtcNow() const override;
  bool IsUsingNetworkTime() const override;
  std::optional<DateTime> MockUtcNow() const override;
  void SetMockUtcNow(std::optional<DateTime> utc) override;
  TestUserTimeOption TimeOption() const override;
  void SetTimeOption(TestUserTimeOption option) override;
  double Timeout() const override;

  static void UpdateExitDateTime();  // to now, by the device's clock
  static void SetExitDateTimeToGivenDayTest(DateTime day);

 private:
  void OnAwake() override;
  void OnPause(bool isPaused) override;
  void OnFocus(bool hasFocus) override;
  void OnQuit() override { UpdateExitDateTime(); }
  Ref<NetworkTimeManager> networkTimeManager;
};
