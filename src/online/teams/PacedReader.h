// Reads again what others tell us has changed, however often they do: one reading at a time, and a second between two.
// So nobody who floods a team makes its members' games flood the server. What the last news is about is always read.
//
//   PacedReader members{[this] { return ReadMembers(); }};
//   members.Hear();
#pragma once
#include "engine/Task.h"

class PacedReader : public Entity {
 public:
  explicit PacedReader(Function<Task<>()> read) : read(std::move(read)) {}  // which never fails
  void Hear() {
    hasNews = true;
    if (!isAtWork) Read().Forget();
  }

 private:
  Task<> Read() {
    isAtWork = true;
    while (std::exchange(hasNews, false)) {
      co_await read();
      co_await Seconds(1);
    }
    isAtWork = false;
  }

  Function<Task<>()> read;
  bool hasNews = false, isAtWork = false;
};
