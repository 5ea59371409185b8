// The network's time, for tests of what goes by the device's clock: they agree, until it is set to another.
#pragma once
#include "engine/Test.h"
#include "foundation/time/NetworkTimeManager.h"

inline NetworkTimeManager& KnowNetworkTime(TestWorld& world) {  // for this run
  auto network = world.Load<NetworkTimeManager>(R"({ "NetworkTimeManager": {} })");
  network->SetTimeOption(TestUserTimeOption::DeviceTimeAsNetworkTime);
  return *network;
}
