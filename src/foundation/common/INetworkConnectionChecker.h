// Knows whether the internet can be reached now.
#pragma once
#include "engine/Event.h"

class INetworkConnectionChecker {
 public:
  Event<void(bool canConnect)> CanConnectChanged;
  virtual bool CanConnect() const = 0;
  virtual bool IsFirstAnswerDue() const = 0;  // nobody knows yet whether it can be reached

 protected:
  ~INetworkConnectionChecker() = default;
};
