// Whether the device has a network, as its system reports it. That a server can be reached is another question, which
// the probe page answers.
#pragma once
#include "engine/Service.h"

enum class Network { None, Carrier, Local };

class Connectivity : public Entity {
 public:
  static inline Service<Connectivity> Instance;

  virtual Network Current() const = 0;
  bool IsReachable() const { return Current() != Network::None; }
  Event<void(Network now)> Changed;
  virtual std::string ProbePage() = 0;  // the address of a page that everybody can read who can reach the internet
};
