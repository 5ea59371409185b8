// Travels in time. A tester's time stands still, and is that of the device and of the network.
#include "app/scenes/SceneManagement.h"
#include "devtools/panel/TestAccess.h"
#include "devtools/panel/TestManager.h"
#include "engine/ReadNumber.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/text/Trimmed.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeManager.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "liveops/gifts/WelcomeBackClaim.h"
#include "liveops/notifications/NotificationManager.h"
#include "liveops/piggy/PiggyBankManager.h"

// Kept as UTC, so a change of the device's time zone doesn't move the mocked moment.
static const Stored<std::string> mockTime{"NewDateTime"};  // Unix seconds
static const Stored<int> clockOption{"testTimeOptionIndex"};

// --- before anybody reads a clock
static auto mock = TestersTime::MockUtcNow.Always([]() -> std::optional<DateTime> {
  // DateTime() is the mark for no kept time, so it must never be given out as a moment. A stored
  // time counts only while TestAccess is open; otherwise nullopt goes out, even if the text is
  // still there.
  auto kept = DateTimeSerializer::Timestamp::FromText(mockTime.Get(), DateTime());
  return kept != DateTime() && TestAccess::IsOpen() ? std::optional(kept) : std::nullopt;
});
static auto option = TestersTime::Option.Always([] {
  auto& all = AllOf<TestUserTimeOption>();
  // The stored index is checked before the cast, since a cast alone would accept a number that no
  // option has. With three options 0 to 2 pass, and 3 or -1 gives the zero value of the enum.
  bool isKnown = clockOption >= 0 && clockOption < int(all.size());
  return isKnown && TestAccess::IsOpen() ? TestUserTimeOption(clockOption.Get()) : TestUserTimeOption();
});

// --- a date
static void SetClocks(std::optional<DateTime> utc) {
  // Two objects hold the mocked time apart from each other, so both must get the same value here
  // or they would disagree. The piggy bank is told last, when the new time already stands in both;
  // nullopt ends the mock.
  DefaultDateTimeNowProvider::Instance->SetMockUtcNow(utc);
  DateTimeManager::Instance->SetMockUtcNow(utc);
  PiggyBankManager::Instance->TestChange();
}
static std::string Shown(DateTime moment) { return DateTimeSerializer::DateAndTime::ToString(moment); }

// The fields hold local time, while the clocks and the store get UTC: at UTC+3, 2026-03-01
// 09:30:00 is kept as 1772346600, which is 06:30:00 UTC. All that can refuse the text comes before
// SetClocks, so a wrong date leaves the clocks and the stored time as they were.
void TestManager::UpdateDateTime() {
  auto text = std::string(Trimmed(newDateInput->Text)) + ' ' + std::string(Trimmed(newTimeInput->Text));
  try {
    auto utc = DateTimeSerializer::DateAndTime::ParseDateTimeLocal(text).ToUtc();
    // Asked of the UTC value, as the conversion can move a date over the turn of a year. The throw
    // lands in the catch below and ends as the same log line as unreadable text.
    if (utc.Year() == 1 || utc.Year() == 9999) throw std::out_of_range("nothing can begin before it, or end after it");
    SetClocks(utc);
    mockTime = std::to_string(utc.UnixSeconds());
  } catch (const std::exception&) {
    return Log::Warning("Tester | \"{0}\" is no date and time like 2026-03-01 09:30:00", text);
  }
  ShowTime();
  // The map is loaded again under the new time. In another scene, or while one is changing, only
  // the clocks move.
  if (SceneManagement::IsCurrentSceneMap() && !SceneManagement::IsSceneChanging())
    SceneManagement::Instance->ReloadMap();
}
void TestManager::ResetDateTime() {
  SetClocks({});
  mockTime.Delete();
  ShowTime();
}
void TestManager::ShowTime() {
  auto clock = DateTimeManager::Instance;
  bool isMocked = clock->MockUtcNow().has_value();
  setDate->Text = isMocked ? Format("Set Local DateTime :\n{0}\nSet Global DateTime\n{1}", Shown(clock->Now()),
                                    Shown(clock->UtcNow()))
                           : "Set Date Time:";
  // The fields get the real time, not the mocked one, so after a change they no longer show what
  // was typed. Setting them untouched stops the clocks at about the present.
  auto real = clock->ActualNow();
  auto iso = real.ToText();  // "2026-03-01T09:30:00..."
  // The date is the first 10 characters, the T at index 10 is skipped, and the 8 from index 11 are
  // the time without fractions or zone. UpdateDateTime joins the two again with a blank.
  constexpr std::size_t date = 10, time = 8;
  newDateInput->Set(iso.substr(0, date));
  newTimeInput->Set(iso.substr(date + 1, time));
  networkLocalDate->Text =
      (clock->IsUsingNetworkTime() ? "Network Local DateTime: \n" : "Device Local DateTime: \n") + Shown(real);
  auto option = clock->TimeOption();
  toggleNetworkDeviceTimeButton->Text =
      option == TestUserTimeOption::DeviceTimeAsNetworkTime ? "DeviceTime as NetworkTime" : NameOf(option);
}

void TestManager::ToggleNetworkDeviceTime() {
  // Goes round the options: with three of them 0, 1, 2 and then 0 again. The index is stored first
  // and the running clock set from it, so this run and the next start agree.
  clockOption = (clockOption + 1) % int(AllOf<TestUserTimeOption>().size());
  DateTimeManager::Instance->SetTimeOption(TestUserTimeOption(clockOption.Get()));
  ShowTime();
}
// Clears both the stored values and the running clocks: deleting only the first would leave this
// run mocked, and resetting only the second would bring the mock back at the next start.
void TestManager::EndTime() {
  clockOption.Delete();
  DateTimeManager::Instance->SetTimeOption(TestUserTimeOption::NetworkTime);
  SetClocks({});
  mockTime.Delete();
}

// --- when the player was last there
static DateTime InDays(const Ref<TextField>& field) {
  // Text that is no whole number is logged and counts as 0 days, so the callers then store the
  // present moment. A 3 gives the moment 72 hours from now.
  auto days = ReadNumber<int>(field->Text);
  if (!days) Log::Warning("Tester  | Girdi değeri sayısal değil.");
  return Clock::UtcNow() + TimeSpan::Days(days.value_or(0));
}
void TestManager::SetWelcomeBackLastClaim() {
  welcomeBackClaim = InDays(welcomeBackInput).ToText();
  Log::Info("welcome back last claim update test popup {0}", welcomeBackClaim.Get());
  ShowStoredTimes();
}
void TestManager::SetExitDateTime() {
  DateTimeManager::SetExitDateTimeToGivenDayTest(InDays(welcomeBackInput));
  ShowStoredTimes();
  // Has to follow ShowStoredTimes, because the logged text is taken from the label that it fills.
  Log::Info("exit date time update test popup {0}", exitDateTimeText->Text);
}
void TestManager::ShowStoredTimes() {
  welcomeBacklastClaimText->Text = "Last Claim \n " + welcomeBackClaim.Get();
  // Both labels are read back from the store and not from the field, so they show what was really
  // kept.
  auto exit = PlayerPrefsManager::GetPrefValue<std::string>(PlayerPrefsEnums::exitDateTime);
  exitDateTimeText->Text = "Exit Date \n " + exit;
}

// --- notifications
void TestManager::SetNotificationState(bool isOn) {
  Log::Info("Test: {0}", isOn);
  NotificationToggleBg->Color.a = isOn ? 1 : 0.5f;
  NotificationManager::Instance->TestNotification = isOn;
}
