/*
 * Plays the config server on this machine. Fetch lays Changes over the values file and keeps the
 * result in `fetched`; Activate copies that into Active, from which Text and SourceOf read. So a
 * Fetch alone changes nothing that the game sees.
 */
#include "engine/Content.h"
#include "engine/Given.h"
#include "platform/StandIn.h"
#include "platform/remote/RemoteConfig.h"

using Values = OrderedMap<std::string, std::string>;

// A value that names another file of content/ stands for what is in there.
static const Table<Values> serverValues{"platform/remote/values.json"};

class LocalRemoteConfig : public RemoteConfig, public StandIn {
 public:
  LocalRemoteConfig() : StandIn("remote") { Recall(this); }
  ~LocalRemoteConfig() override { Remember(this); }

  Task<Report> Fetch(float timeoutSeconds) override {
    // With a Delay of 8 and a timeout of 5 this fails after 5 seconds; a Delay equal to the
    // timeout still goes on to the answer.
    if (Delay > timeoutSeconds) {
      co_await Seconds(timeoutSeconds);
      throw std::runtime_error("no answer in time");
    }
    co_await Answer();
    Report report;
    report.time = DeviceClock::UtcNow();
    if (Refuses) {
      report.outcome = Outcome::Throttled;
      // A throttled report carries the moment to ask again, an hour from now, and leaves `fetched`
      // as it was.
      report.time = report.time + TimeSpan::Hours(1);
      co_return report;
    }
    fetched = *serverValues;
    // After the file's values, so that a changed key wins; a key that the file lacks is added.
    for (auto& [key, value] : Changes) fetched[key] = value;
    for (auto& [key, value] : fetched) Given::Answer.Raise("remote " + key, value);
    report.outcome = Outcome::Success;
    co_return report;
  }
  void Activate() override {
    // Without a successful Fetch there is nothing to take over, and the set that was active stays
    // instead of being emptied.
    if (fetched.IsEmpty()) return;
    Active = fetched;
    Remember(this);
  }
  std::string Text(std::string_view key) const override {
    auto* value = Active.Find(std::string(key));
    if (!value) return "";
    // The colon tells a file name from a web address or JSON text that happens to end the same
    // way: those are returned as they are.
    bool isFile = value->ends_with(".json") && value->find(':') == value->npos;
    return isFile ? ReadContent(*value) : *value;
  }
  Source SourceOf(std::string_view key) const override {
    return Active.Has(std::string(key)) ? Source::Server : Source::BuiltIn;
  }

  void Change(std::string key, std::string value) { Changes[key] = value; }  // on the server

 private:
  Values Changes, Active, fetched;
};
DESCRIBE(LocalRemoteConfig, Changes, Active, Change)
