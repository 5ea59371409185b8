// Where the time can be asked for over the network, by NTP.
#pragma once
#include "engine/Service.h"

class TimeServer : public Entity {
 public:
  static inline Service<TimeServer> Instance;

  struct Place {
    std::string host;
    int port = 123;
  };
  virtual Place Address() const = 0;
};
