// Asks the device's store at the start whether it can update the game by itself.
#pragma once
#include "engine/Component.h"
#include "platform/updates/AppUpdates.h"

class InAppUpdateManager : public LastingSingleton<InAppUpdateManager> {
 public:
  bool updateAvailable = false;
  Task<> OpenUpdate();

 private:
  void OnStart() override { Ask().Forget(); }
  Task<> Ask();
  AppUpdates::Kind Kind() const {
    return immediateAppUpdate ? AppUpdates::Kind::Immediate : AppUpdates::Kind::Flexible;
  }
  bool immediateAppUpdate = false;
};
