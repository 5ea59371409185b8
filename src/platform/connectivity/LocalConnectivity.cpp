/*
 * Plays a network whose state is set by hand, and compares it once a frame with the last one seen
 * to raise Changed when it differs. The probe page comes from the settings, or else from a web
 * server that is started on the first request and then kept.
 */
#include "engine/Content.h"
#include "platform/StandIn.h"
#include "platform/connectivity/Connectivity.h"
#include "platform/web/WebServer.h"

struct ConnectivitySettings {
  std::string ProbePage;  // "": one on this machine
};
DESCRIBE(ConnectivitySettings, ProbePage)
static const Table<ConnectivitySettings> settings{"settings.json", "connectivity"};

class LocalConnectivity : public Connectivity, public StandIn {
 public:
  LocalConnectivity() : StandIn("connectivity") {
    Recall(this);
    Watch().Forget();
  }
  ~LocalConnectivity() override { Remember(this); }
  Network Current() const override { return IsOffline ? Network::None : Kind; }
  std::string ProbePage() override {
    if (!settings->ProbePage.empty()) return settings->ProbePage;
    if (!server) server = std::make_unique<WebServer>(&AnswerWithStatus);
    return Format("{0}/{1}", server->Address(), PageStatus);
  }

  Network Kind = Network::Local;
  int PageStatus = 200;  // 500: the network is there, but not the internet

 private:
  // Skips the slash and answers with the number after it, so "/500" gives status 500. PageStatus
  // is part of the address, so a new value shows only in an address asked for later.
  static WebServer::Answer AnswerWithStatus(const WebServer::Question& question) {
    return {std::atoi(question.path.c_str() + 1), "Hello!"};
  }
  Task<> Watch() {
    for (Network last = Current();;) {
      co_await NextFrame();
      if (Current() == last) continue;
      last = Current();
      Changed.Raise(last);
    }
  }

  std::unique_ptr<WebServer> server;
};
DESCRIBE(LocalConnectivity, Kind, PageStatus)
