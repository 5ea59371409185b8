// The time of the network, which stays right when a player changes the device's clock. Until the time server has
// answered, and again after each change of focus until it or the device's clock is trusted, it is the device's time.
#pragma once
#include "engine/Component.h"
#include "engine/Task.h"
#include "foundation/common/INetworkConnectionChecker.h"
#include "foundation/time/TestersTime.h"

class NtpClient;

class NetworkTimeManager : public LastingSingleton<NetworkTimeManager>, public INetworkTimeManager {
 public:
  static inline Event<void(bool isUsingNetworkTime)> OnConnectionStatusChanged;

  DateTime UtcNow() const override;
  DateTime ActualUtcNow() const override;
  bool IsUsingNetworkTime() const override;
  std::optional<DateTime> KnownUtcNow() const;  // also while the line is lost; none before the first answer
  bool IsAnswerDue() const;  // the time server is being asked, or is going to be as soon as it can be reached
  std::optional<DateTime> MockUtcNow() const override { return mockUtcNow; }
  void SetMockUtcNow(std::optional<DateTime> utc) override;
  TestUserTimeOption TimeOption() const override { return testUserTimeOptionPreference; }
  void SetTimeOption(TestUserTimeOption option) override { testUserTimeOptionPreference = option; }
  double Timeout() const override { return timeout; }

  TimeSpan RequiredDeviceTimeAccuracy = TimeSpan::Seconds(2);
  // Asks the time server, unless the device's clock is still right or there is no connection.
  Task<> RefreshNetworkTimeAsync();
  void ChangeNtpServer(std::string address);                           // a blank one changes nothing
  void AddConnectionListener(Ref<INetworkConnectionChecker> checker);  // refreshes when it can connect again
  void RemoveConnectionListener();

  void LogNtpTime();  // for the developers' console
  void LogIsUsingNetworkTime();

 private:
  void OnAwake() override;
  void OnStart() override;
  void OnFocus(bool hasFocus) override;
  void TakeNetworkTime();
  void OnCanConnectChanged(bool canConnect);
  void SetUsingNetworkTime(bool isUsing);
  bool IsDeviceTimeCorrect() const;

  TestUserTimeOption testUserTimeOptionPreference = TestersTime::Option.Ask();
  double timeout = 1;  // seconds
  bool isUsingNetworkTime = false, hasReceivedNetworkTime = false, isStarted = false;
  std::optional<DateTime> mockUtcNow = TestersTime::MockUtcNow.Ask();
  Ref<NtpClient> ntpClient;
  Ref<INetworkConnectionChecker> connectionChecker;
};
