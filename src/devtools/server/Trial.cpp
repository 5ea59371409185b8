#include "devtools/server/Trial.h"

#include "engine/world/Errors.h"

void Trial::promise_type::unhandled_exception() {
  try {
    throw;
  } catch (...) {
    Log::Warning("Tester | {0}", CaughtError());
  }
}
