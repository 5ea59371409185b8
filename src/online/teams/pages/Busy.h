// Shows a sign, such as a loading picture over a list, while a server works on something. Several can show the same
// one. It takes no touches, and goes however the work ends.
//
//   Busy busy(loading);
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
