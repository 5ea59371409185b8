// Tells us how the game is played.
#pragma once
#include <variant>

#include "engine/Service.h"

class Analytics : public Entity {
 public:
  static inline Service<Analytics> Instance;

  using Value = std::variant<std::string, int, double>;
  using Parameters = std::vector<std::pair<std::string, Value>>;

  virtual void Send(std::string event, Parameters parameters) = 0;
  virtual void SetUserProperty(std::string name, std::string value) = 0;
  virtual void SetCollecting(bool isCollecting) = 0;
  virtual void SetSessionTimeout(float seconds) = 0;  // away for longer, the player begins a new session
  virtual Task<std::string> InstanceId() = 0;         // under which the service knows this device
};
