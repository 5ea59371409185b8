/*
 * Keeps the device's notifications in two lists, those to come and those shown, and counts the
 * shown ones by channel. No timer runs: ShowDue moves what has fallen due whenever somebody
 * schedules, cancels, clears or counts. The public methods call Remember after each change, and
 * the constructor calls Recall.
 */
#include "platform/StandIn.h"
#include "platform/notifications/Notifications.h"

DESCRIBE(DeviceNotification, id, channel, title, text, smallIcon, largeIcon, time)

// Notifications fall due by the device's clock, whether the game runs or not. They are written into the log.
class LocalNotifications : public Notifications, public StandIn {
 public:
  LocalNotifications() : StandIn("notifications") { Recall(this); }
  ~LocalNotifications() override { Remember(this); }

  void AddChannel(std::string id, std::string name, std::string /*description*/) override {
    Channels[id] = name;
    Remember(this);
  }
  void Schedule(DeviceNotification notification) override {
    // An id is in the lists once at most. If the old one was already due, Remove still shows and
    // counts it first.
    Remove(notification.id);
    Scheduled.push_back(std::move(notification));
    Remember(this);
  }
  void Cancel(int id) override {
    Remove(id);
    Remember(this);
  }
  void ClearShown() override {
    ShowDue();
    Shown.clear();
    Remember(this);
  }

 private:
  // So many have been shown on this channel, ever.
  int CountOf(std::string channel) {
    ShowDue();
    return Counts[channel];
  }

  void ShowDue() {
    auto isToCome = [now = DeviceClock::UtcNow()](auto& n) { return n.time.ToUtc() > now; };
    // Those to come move to the front in their order. `due` is a view of the rest, so they are
    // copied before the erase.
    auto due = std::ranges::stable_partition(Scheduled, isToCome);
    for (auto& notification : due) {
      Log::Info("Notification: {0}: {1}", notification.title, notification.text);
      ++Counts[notification.channel];
      Shown.push_back(notification);
    }
    Scheduled.erase(due.begin(), due.end());
  }
  void Remove(int id) {
    ShowDue();
    for (auto* all : {&Scheduled, &Shown}) std::erase_if(*all, [id](auto& n) { return n.id == id; });
  }

  std::vector<DeviceNotification> Scheduled, Shown;
  OrderedMap<std::string, std::string> Channels;
  OrderedMap<std::string, int> Counts;
};
DESCRIBE(LocalNotifications, Scheduled, Shown, Channels, Counts, CountOf)
