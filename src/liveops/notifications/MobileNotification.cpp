/*
 * Turns a reminder's name and time into one notification scheduled on the device. SendNotification
 * stops at a stored switch of 0; otherwise DetailsOf draws a title with its text and sets id and
 * channel, and the device gets the result. CancelNotification finds it again by the same number.
 */
#include "liveops/notifications/MobileNotification.h"

#include "engine/Complete.h"
#include "engine/Storage.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "foundation/text/SingularOrPlural.h"
#include "foundation/time/Clock.h"
#include "liveops/notifications/NotificationManager.h"
#include "platform/notifications/Notifications.h"

struct NotificationTexts {  // a title and the text at the same place belong together
  std::string Channel;
  std::vector<TextKey> Title, Text;
};
DESCRIBE(NotificationTexts, Channel, Title, Text)
using AllTexts = Complete<OrderedMap<NotificationName, NotificationTexts>, Each<NotificationName>>;
static const Table<AllTexts> texts{"liveops/notifications/Texts.json"};

static constexpr Stored<int> isEnabled{"NotificationEnabled"};

bool MobileNotification::CheckAuthorizationStatus() { return !IsDecided() || isEnabled > 0; }
bool MobileNotification::IsDecided() { return isEnabled.Exists(); }
void MobileNotification::Switch(bool isOn) { isEnabled = int(isOn); }

// Picks the singular or plural form for the count before filling it in. At 0 the text stays as it
// is, so a text with {0} needs a count above 0.
static std::string Translated(TextKey key, int levelsCount) {
  auto text = Texts::Get(key ? key.ToText() : "PELLAMO TUMBIX");
  return levelsCount > 0 ? Format(SingularOrPlural(text).TryApply(levelsCount, text), levelsCount) : text;
}

static DeviceNotification DetailsOf(NotificationName name, int levelsCount) {
  auto* kind = texts->Find(name);
  Dice dice(std::uint32_t(DeviceClock::UtcNow().UnixSeconds()));  // of its own: play isn't to know of it
  // The place is drawn by the number of titles and then used on the texts too, so Text must be at
  // least as long as Title.
  int drawn = dice.Range(0, int(kind->Title.size()));
  DeviceNotification details;
  details.id = int(name);
  details.channel = "channel" + kind->Channel;
  details.title = Translated(kind->Title[drawn], levelsCount);
  details.text = Translated(kind->Text[drawn], levelsCount);
  return details;
}

static std::string DayAndTime(DateTime time) {
  static constexpr const char* days[]{"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
  char clock[16];
  // Hours on a twelve-hour dial, without am or pm: 0 gives 12, 12 stays 12, 15 gives 3.
  std::snprintf(clock, sizeof clock, "%02d:%02d", (time.Hour() + 11) % 12 + 1, time.Minute());
  return Format("{0}:{1}", days[time.DayOfWeek()], clock);
}

void MobileNotification::SendNotification(NotificationName name, DateTime time, int levelsCount) {
  if (isEnabled == 0) return;
  // Logged before the test switch replaces the time, so the log keeps the planned moment.
  Log::Info("Test notification: we will raise: {0}, at: {1}", name, DayAndTime(time));
  if (auto manager = NotificationManager::Instance; manager && manager->TestNotification)
    time = Clock::Now() + TimeSpan::Minutes(1);
  auto details = DetailsOf(name, levelsCount);
  details.time = time;
  auto& device = *Notifications::Instance;
  device.ClearShown();
  // Newer Android shows no notification whose channel is unknown, so the channel is added before
  // scheduling.
  device.AddChannel(details.channel, "Channel" + details.channel, "Generic notifications");
  device.Schedule(std::move(details));
}

void MobileNotification::CancelNotification(NotificationName name) {
  Notifications::Instance->Cancel(int(name));
  Log::Info("{0} notification: is canceled", name);
}
