// What the device tells the player while the game is away.
#pragma once
#include "engine/DateTime.h"
#include "engine/Service.h"

struct DeviceNotification {
  DeviceNotification() {}
  int id = 0;
  std::string channel, title, text;
  std::string smallIcon = "default_small", largeIcon = "default_big";  // as the phone's package names them
  DateTime time;
};

class Notifications : public Entity {
 public:
  static inline Service<Notifications> Instance;

  // By channels players switch off what they don't want. One that is there already stays.
  virtual void AddChannel(std::string id, std::string name, std::string description) = 0;
  virtual void Schedule(DeviceNotification notification) = 0;  // in place of one with its id
  virtual void Cancel(int id) = 0;                             // one to come, or that is shown
  virtual void ClearShown() = 0;
};
