/*
 * Hands questions about the time on to the NetworkTimeManager that OnAwake finds, so they can be
 * asked only after that. Separately it stores the exit time when the game is paused, loses focus
 * or quits, and takes that from DefaultDateTimeNowProvider.
 */
#include "foundation/time/DateTimeManager.h"

#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "foundation/time/NetworkTimeManager.h"

DESCRIBE(DateTimeManager, UtcNow, ActualUtcNow, IsUsingNetworkTime, UpdateExitDateTime)

void DateTimeManager::OnAwake() { networkTimeManager = Get<NetworkTimeManager>(); }

DateTime DateTimeManager::UtcNow() const { return networkTimeManager->UtcNow(); }
DateTime DateTimeManager::ActualUtcNow() const { return networkTimeManager->ActualUtcNow(); }
bool DateTimeManager::IsUsingNetworkTime() const { return networkTimeManager->IsUsingNetworkTime(); }
std::optional<DateTime> DateTimeManager::MockUtcNow() const { return networkTimeManager->MockUtcNow(); }
void DateTimeManager::SetMockUtcNow(std::optional<DateTime> utc) { networkTimeManager->SetMockUtcNow(utc); }
TestUserTimeOption DateTimeManager::TimeOption() const { return networkTimeManager->TimeOption(); }
void DateTimeManager::SetTimeOption(TestUserTimeOption option) { networkTimeManager->SetTimeOption(option); }
double DateTimeManager::Timeout() const { return networkTimeManager->Timeout(); }

// Needs no DateTimeManager to exist, since it uses nothing of the object.
void DateTimeManager::UpdateExitDateTime() {
  StaticPlayerPref::SetExitDateTime(DefaultDateTimeNowProvider::Instance->UtcNow());
}
// Lasts until the next pause, loss of focus or quit, which stores the current time over it.
void DateTimeManager::SetExitDateTimeToGivenDayTest(DateTime day) { StaticPlayerPref::SetExitDateTime(day); }
void DateTimeManager::OnPause(bool isPaused) {
  // Coming back writes nothing, so the moment of leaving can still be read then. If leaving brings
  // both a pause and a loss of focus, the later one counts.
  if (isPaused) UpdateExitDateTime();
}
void DateTimeManager::OnFocus(bool hasFocus) {
  if (!hasFocus) UpdateExitDateTime();
}
