/*
 * Stands in for the analytics service by counting events, and by keeping the latest parameters of
 * each and the user's properties. Events and properties are written to the file at once.
 */
#include "platform/StandIn.h"
#include "platform/analytics/Analytics.h"

// Keeps what was sent: LocalAnalytics.Counts.purchase, LocalAnalytics.Latest.purchase.currency.
class LocalAnalytics : public Analytics, public StandIn {
 public:
  // The members have their defaults by now, so what the file holds replaces them.
  LocalAnalytics() : StandIn("analytics") { Recall(this); }
  ~LocalAnalytics() override { Remember(this); }

  void Send(std::string event, Parameters parameters) override {
    if (!IsCollecting) return;
    ++Counts[event];
    auto& latest = Latest[event];
    // Otherwise a parameter that only an earlier event of this name had would seem to belong to
    // this one.
    latest.Clear();
    for (auto& [name, value] : parameters) latest[name] = std::visit([](auto& v) { return Printed(v).text; }, value);
    Remember(this);
  }
  void SetUserProperty(std::string name, std::string value) override {
    Properties[name] = value;
    Remember(this);
  }
  // Isn't written at once, unlike events: the next Remember does it.
  void SetCollecting(bool isCollecting) override { IsCollecting = isCollecting; }
  void SetSessionTimeout(float seconds) override { SessionTimeout = seconds; }
  Task<std::string> InstanceId() override {
    co_await Answer();
    co_return "this device";
  }

 private:
  OrderedMap<std::string, int> Counts;
  OrderedMap<std::string, OrderedMap<std::string, std::string>> Latest;
  OrderedMap<std::string, std::string> Properties;
  bool IsCollecting = true;
  float SessionTimeout = 1800;
};
DESCRIBE(LocalAnalytics, Counts, Latest, Properties, IsCollecting, SessionTimeout)
