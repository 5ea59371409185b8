// What a window or a button waits for from a server. The loading picture shows meanwhile and takes all touches but
// those of the tabs; it never stays behind.
//
//   int turn = waiting.Begin();
//   bool isDone = co_await sessions.UpdateDisplayNameAsync(name);
//   if (!waiting.End(turn)) co_return;  // too late: given up meanwhile, or asked anew
#pragma once
#include "app/popups/Busy.h"

class Waiting {
 public:
  int Begin();          // gives up what it waited for before
  bool End(int which);  // whether it still waited for that one
  void GiveUp() { busy.reset(); }
  bool IsOn() const { return busy.has_value(); }

 private:
  std::optional<Busy> busy;
  int turn = 0;
};
