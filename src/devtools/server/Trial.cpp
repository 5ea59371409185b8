/*
 * Logs the exception being handled as a warning, unless it is Gone.
 */
#include "devtools/server/Trial.h"

#include "engine/world/Errors.h"

void Trial::WarnOfCaught() {
  try {
    // Needs a current exception: outside a handler this ends the program.
    throw;
  } catch (const Gone&) {  // the tester has left
  } catch (...) {
    Log::Warning("Tester | {0}", CaughtError());
  }
}
