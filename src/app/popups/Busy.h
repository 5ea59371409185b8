// Shows a sign, such as a loading picture over a list, while a server works on something. Several can show the same
// one, and it goes however their work ends. A Waiting does this with the picture over the whole screen.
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
