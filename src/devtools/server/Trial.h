// An operation that a tester starts by hand, and for which nobody waits. What goes wrong on its way is a warning in the
// log: that there is no team or no network is no fault of the game.
//
//   Trial NakamaTester::LogTeam() { ... co_await ... }
#pragma once
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Task.h"

class Trial {
 public:
  struct promise_type : TaskReturn<void> {
    using TaskReturn<void>::TaskReturn;
    Trial get_return_object() { return {}; }
    void unhandled_exception() { WarnOfCaught(); }
  };
  static void WarnOfCaught();  // in the log
};
template <> struct TypeOf<Trial> : TypeOf<Task<void>> {};

template <class... A> struct std::coroutine_traits<Trial, A...> {
  static_assert((CanBePassed<A>() && ...), "pass by value: references may be gone when it goes on");
  using promise_type = Trial::promise_type;
};

// Until all are over. What fails is a warning, too.
template <class T> Task<> WaitForAll(std::vector<Task<T>> tasks) {
  for (auto& task : tasks) {
    try {
      co_await task;
    } catch (const std::exception&) {
      Trial::WarnOfCaught();
    }
  }
}
