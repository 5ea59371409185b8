/*
 * Chooses between the device's clock and the one that NtpClient keeps, and decides when the server
 * is asked again. A change of focus or a regained connection leads to RefreshNetworkTimeAsync,
 * which either finds the device's clock still right or sends a question. The answer comes back
 * through OnTimeInitialized to TakeNetworkTime. Two flags carry the state: hasReceivedNetworkTime
 * stays set after the first answer, while isUsingNetworkTime drops with each change of focus until
 * the time is trusted again. A tester's moment or option goes before both.
 */
#include "foundation/time/NetworkTimeManager.h"

#include "foundation/common/InternetConnectionListener.h"
#include "foundation/text/QelUtil.h"
#include "foundation/text/Trimmed.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/NtpClient.h"
#include "foundation/time/TimeUtilities.h"

DESCRIBE(NetworkTimeManager, timeout, testUserTimeOptionPreference, isUsingNetworkTime, ChangeNtpServer, LogNtpTime,
         LogIsUsingNetworkTime, UtcNow, ActualUtcNow, IsUsingNetworkTime)

void NetworkTimeManager::OnAwake() {
  ntpClient = object->Add<NtpClient>();
  ntpClient->OnTimeInitialized.Add(this, &NetworkTimeManager::TakeNetworkTime);
}
void NetworkTimeManager::OnStart() {
  AddConnectionListener(InternetConnectionListener::Instance);
  isStarted = true;
}

// --- the clock
bool NetworkTimeManager::IsUsingNetworkTime() const {
  switch (testUserTimeOptionPreference) {
    case TestUserTimeOption::DeviceTime:
      return false;
    case TestUserTimeOption::DeviceTimeAsNetworkTime:
      return true;
    default:
      return isUsingNetworkTime;
  }
}
DateTime NetworkTimeManager::UtcNow() const {
  if (mockUtcNow) return *mockUtcNow;
  bool isDeviceTimeWanted = testUserTimeOptionPreference == TestUserTimeOption::DeviceTimeAsNetworkTime;
  return isDeviceTimeWanted && QelUtil::IsTestUser() ? DeviceClock::UtcNow() : ActualUtcNow();
}
DateTime NetworkTimeManager::ActualUtcNow() const {
  // Both conditions are needed: a tester's option can make IsUsingNetworkTime true before any
  // answer has come, and until then ntpClient has no time to tell.
  return IsUsingNetworkTime() && hasReceivedNetworkTime ? ntpClient->UtcNow() : DeviceClock::UtcNow();
}
// After each change of focus the clock falls back to the device's until it is trusted again. What the server has told
// holds all the same: only the uptime moves it on.
std::optional<DateTime> NetworkTimeManager::KnownUtcNow() const {
  if (mockUtcNow || IsUsingNetworkTime()) return UtcNow();
  // With either of the other options the network's time isn't to be known, even if an answer has
  // come.
  if (!hasReceivedNetworkTime || testUserTimeOptionPreference != TestUserTimeOption::NetworkTime) return {};
  return ntpClient->UtcNow();
}
bool NetworkTimeManager::IsAnswerDue() const {
  if (mockUtcNow || testUserTimeOptionPreference != TestUserTimeOption::NetworkTime) return false;
  // Before OnStart no connection checker has been added there, so the question still lies ahead
  // and counts as due.
  if (!isStarted || ntpClient->IsAsking()) return true;
  return !hasReceivedNetworkTime && connectionChecker && connectionChecker->IsFirstAnswerDue();
}
void NetworkTimeManager::SetMockUtcNow(std::optional<DateTime> utc) {
  mockUtcNow = utc;
  if (mockUtcNow) mockUtcNow = DateTime::FromTicks(mockUtcNow->Ticks(), DateTime::Kind::Utc);
}

void NetworkTimeManager::SetUsingNetworkTime(bool isUsing) {
  // Listeners hear of changes only, not of each confirmation.
  if (isUsingNetworkTime == isUsing) return;
  isUsingNetworkTime = isUsing;
  OnConnectionStatusChanged.Raise(isUsing);
  Log::Info("IsUsingNetworkTime Changed to: {0}", isUsing);
}

// --- when to ask the server
void NetworkTimeManager::OnFocus(bool) {  // a player who was away may have changed the device's clock
  // Dropping the flag first makes the refresh announce the time anew, even if the device's clock
  // turns out to be right.
  SetUsingNetworkTime(false);
  RefreshNetworkTimeAsync().Forget();
}
void NetworkTimeManager::OnCanConnectChanged(bool canConnect) {
  if (canConnect && !IsUsingNetworkTime()) RefreshNetworkTimeAsync().Forget();
}
void NetworkTimeManager::TakeNetworkTime() {
  hasReceivedNetworkTime = true;
  SetUsingNetworkTime(true);
}

bool NetworkTimeManager::IsDeviceTimeCorrect() const {
  // Without an answer there is nothing to compare with. With an accuracy of 2 seconds, a device at
  // 10:00:02 is still right when the network says 10:00:00.
  return hasReceivedNetworkTime &&
         IsApproximately(DeviceClock::UtcNow(), ntpClient->UtcNow(), RequiredDeviceTimeAccuracy);
}
Task<> NetworkTimeManager::RefreshNetworkTimeAsync() {
  if (IsDeviceTimeCorrect()) {
    Log::Info("Device time is up to date. No need to refresh.");
    Log::Info("Date Time Now: {0}", DateTimeSerializer::DateAndTime::ToString(Now()));
    SetUsingNetworkTime(true);
  } else if (connectionChecker && connectionChecker->CanConnect()) {
    // Needed before each new question: NtpClient raises OnTimeInitialized only for the first
    // answer after a reset, and without that event TakeNetworkTime wouldn't run.
    ntpClient->Reset();
    return ntpClient->RequestAsync(timeout);
  }
  // No question was sent, so callers get a task that is already finished and don't wait.
  Task<> done;
  done.Finish();
  return done;
}

void NetworkTimeManager::ChangeNtpServer(std::string address) {
  if (!IsBlank(address)) ntpClient->NtpServer = address;
}

void NetworkTimeManager::AddConnectionListener(Ref<INetworkConnectionChecker> checker) {
  // Adding the same checker again must not subscribe twice; another one replaces the old, whose
  // subscription is removed first.
  if (checker == connectionChecker) return;
  RemoveConnectionListener();
  connectionChecker = checker;
  if (checker) checker->CanConnectChanged.Add(this, &NetworkTimeManager::OnCanConnectChanged);
}
void NetworkTimeManager::RemoveConnectionListener() {
  if (connectionChecker) connectionChecker->CanConnectChanged.Remove(this);
  connectionChecker = {};
}

void NetworkTimeManager::LogNtpTime() {
  auto utc = ntpClient->UtcNow();
  Log::Info("UtcNow: {0}", DateTimeSerializer::DateAndTime::ToString(utc));
  Log::Info("Now: {0}", DateTimeSerializer::DateAndTime::ToString(utc.ToLocal()));
}
void NetworkTimeManager::LogIsUsingNetworkTime() { Log::Info("Is Using Network Time: {0}", IsUsingNetworkTime()); }
