// Shows that a server works on something, for as long as this lives: a loading picture over a list, a window or, with
// WindowManager::loading, the screen. Several can show the same one. It goes however the work ends.
//
//   Busy busy(WindowManager::Instance->loading);
//   co_await client.JoinGroupAsync(session, id);
#pragma once
#include "engine/Component.h"

class Busy {
 public:
  explicit Busy(Ref<Object> sign);
  Busy(const Busy&) = delete;
  ~Busy();

 private:
  Ref<Object> sign;
};
