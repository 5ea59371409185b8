// What a window or a button waits for from a server. The loading picture shows meanwhile and takes all touches but
// those of the tabs; it never stays behind.
//
//   int turn = waiting.Begin();
//   bool isDone = co_await sessions.UpdateDisplayNameAsync(name);
//   if (!waiting.End(turn)) co_return;  // too late: given up meanwhile, or asked anew
#pragma once
#include "engine/Component.h"

class LoadingOverlay : public Component {  // on the loading picture: there as long as anybody waits
 private:
  friend class Waiting;
  void Count(int more);
  int waiters = 0;
};

class Waiting {
 public:
  Waiting() = default;
  Waiting(const Waiting&) = delete;
  ~Waiting() { GiveUp(); }

  int Begin();          // gives up what it waited for before
  bool End(int which);  // whether it still waited for that one
  void GiveUp();
  bool IsOn() const { return isOn; }

 private:
  Ref<LoadingOverlay> overlay;
  int turn = 0;
  bool isOn = false;
};
