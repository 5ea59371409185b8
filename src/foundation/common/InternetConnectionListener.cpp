/*
 * Each slow update looks at the device's network and, if there is one, sends a probe whose reply
 * decides the answer. Both paths end in SetCanConnect, which tells listeners of changes only.
 */
#include "foundation/common/InternetConnectionListener.h"

#include "engine/Http.h"

DESCRIBE(InternetConnectionListener, canConnect, CanConnect)

void InternetConnectionListener::SlowUpdate() {
  auto now = Connectivity::Instance->Current();
  bool isStillLost = now == Network::None && currentReachability == Network::None;
  currentReachability = now;
  if (now != Network::None) Run(Probe());
  else if (!isStillLost) SetCanConnect(false);
  // Having no network is an answer too, and no probe will come to give it.
  if (now == Network::None) isFirstAnswerDue = false;
}

Routine InternetConnectionListener::Probe() {
  constexpr float timeout = 10;
  auto reply = co_await Http::Get(Connectivity::Instance->ProbePage(), timeout);
  // A late reply could otherwise turn the answer back to true, and updates during a lasting loss
  // don't call SetCanConnect to correct it.
  if (!Connectivity::Instance->IsReachable()) co_return;  // the network has gone since the page was sent
  // A status of 204 or 302 counts as reached; 404 doesn't, nor does 0, for which the reply's error
  // is logged.
  const bool hasCome = reply.status > 0 && reply.status < 400;
  if (!hasCome) {
    auto error = reply.status ? Format("the page answers with {0}", reply.status) : reply.error;
    Log::Warning("Check connection failed: {0}", error);
  }
  SetCanConnect(hasCome);
  isFirstAnswerDue = false;  // whoever waits for it has heard of it by now
}

void InternetConnectionListener::SetCanConnect(bool can) {
  if (canConnect == can) return;
  // Set before the event, so that a handler that asks CanConnect gets the new value.
  canConnect = can;
  CanConnectChanged.Raise(can);
  Log::Info("Internet connection status changed to: {0}", can);
}
