// Whether the internet can be reached now, for the whole game. That the device has a network isn't trusted: while it
// has one, a web page is asked for about once a second.
#pragma once
#include "foundation/common/INetworkConnectionChecker.h"
#include "foundation/common/SlowBehaviour.h"
#include "platform/connectivity/Connectivity.h"

class InternetConnectionListener : public LastingSingleton<InternetConnectionListener, SlowBehaviour>,
                                   public INetworkConnectionChecker {
 public:
  bool CanConnect() const override { return canConnect; }  // not before the first page has come
  bool IsFirstAnswerDue() const override { return isFirstAnswerDue; }
  static bool IsOnline() { return Instance && Instance->CanConnect(); }

 private:
  void SlowUpdate() override;
  Routine Probe();
  void SetCanConnect(bool can);

  Network currentReachability = Network::None;
  bool canConnect = false, isFirstAnswerDue = true;
};
