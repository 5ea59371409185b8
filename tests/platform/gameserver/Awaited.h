// Lets the game go on until a server has answered, however busy the machine is.
#pragma once
#include <thread>

#include "engine/Test.h"
#include "engine/world/World.h"

inline bool Until(TestWorld& world, Function<bool()> condition) {  // false: not within 20 seconds
  for (int frame = 0; frame < 1000; ++frame) {
    if (condition()) return true;
    World::WaitBeside(2);
    std::this_thread::sleep_for(std::chrono::milliseconds(2));  // what comes by itself isn't waited for
    world.Frames();
  }
  return false;
}
template <class T> T Awaited(TestWorld& world, Task<T> task) {
  if (!Until(world, [&] { return task.IsDone(); })) throw std::logic_error("there is no answer");
  return task.Result();
}
