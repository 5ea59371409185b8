#include "platform/StandIn.h"
#include "platform/connectivity/Connectivity.h"

class LocalConnectivity : public Connectivity, public StandIn {
 public:
  LocalConnectivity() : StandIn("connectivity") {
    Recall(this);
    Watch().Forget();
  }
  ~LocalConnectivity() override { Remember(this); }
  Network Current() const override { return IsOffline ? Network::None : Kind; }

  Network Kind = Network::Local;

 private:
  Task<> Watch() {
    for (Network last = Current();;) {
      co_await NextFrame();
      if (Current() == last) continue;
      last = Current();
      Changed.Raise(last);
    }
  }
};
DESCRIBE(LocalConnectivity, Kind)
