// Routines: member functions that are spread over frames.
//
//   Routine Chest::Open() {
//     PlayOpening();
//     co_await Seconds(0.5f);
//     lid->SetActive(false);
//   }
//   ...
//   Run(Open());
//
// Calling one runs no code yet; Run runs it at once up to its first wait. It ends when the object it runs on is
// deactivated or destroyed, and when the one whose function it is has gone. An error ends only the routine.
#pragma once
#include <concepts>
#include <coroutine>

#include "engine/Function.h"
#include "engine/Ref.h"

template <class T> class Task;
class Tween;

struct Wait {
  enum class For : std::uint8_t { Frame, FixedStep, EndOfFrame } kind;
  float seconds;
};
inline Wait NextFrame() { return {Wait::For::Frame, 0}; }
inline Wait NextFixedStep() { return {Wait::For::FixedStep, 0}; }
inline Wait EndOfFrame() { return {Wait::For::EndOfFrame, 0}; }             // after drawing
inline Wait Seconds(float seconds) { return {Wait::For::Frame, seconds}; }  // of game time, at least a frame

class Condition {
 public:
  explicit Condition(Function<bool()> f) : isMet(std::move(f)) {}
  Function<bool()> isMet;
};
// Asked once a frame after the updates, from the next frame on.
template <class F> Condition Until(F isMet) {
  static_assert(std::is_trivially_destructible_v<F>,
                "g++ 12 would destroy these captures twice: capture this, references and numbers");
  return Condition(isMet);
}

// A routine that was started. Harmless when it has ended; `co_await running` waits for its end.
class Running {
 public:
  bool IsRunning() const;
  void Stop();  // from within, it runs on to its next wait
 private:
  friend class RoutineRunner;
  friend class Routine;
  std::uint32_t slot = ~0u, number = 0;
};

struct CoroutineSelf {  // whose function a coroutine is
  CoroutineSelf() = default;
  template <class First> explicit CoroutineSelf(const First& first) {  // g++ 12 finds no overload for Entity&
    if constexpr (std::is_base_of_v<Entity, First>) life = static_cast<const Entity&>(first).life, isMember = true;
  }
  bool IsGone() const { return isMember && life.IsOver(); }
  Lifetime life;
  bool isMember = false;
};

// What routine functions return. Move it into Run, or keep it and hand it to Run by name: then it can be stopped and
// run again from where it stood.
class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Handle h = {}) : handle(h) {}
  Routine(Routine&& o) noexcept : handle(std::exchange(o.handle, {})) {}
  Routine& operator=(Routine&& o) noexcept {
    std::swap(handle, o.handle);
    return *this;
  }
  ~Routine();
  bool IsDone() const { return !handle || handle.done(); }

 private:
  friend class RoutineRunner;
  Handle handle;
};

struct Resumption {  // the runner resumes; nothing to do here
  bool ready;
  bool await_ready() const noexcept { return ready; }
  void await_suspend(std::coroutine_handle<>) const noexcept {}
  void await_resume() const noexcept {}
};
template <class T> struct TaskResumption : Resumption {
  TaskResumption(bool ready, const Task<T>& t) : Resumption{ready}, task(t) {}
  Task<T> task;
  T await_resume() { return task.Result(); }
};

struct Routine::promise_type {
  promise_type() = default;
  template <class First, class... More> promise_type(First&& first, More&&...) : self(first) {}
  Routine get_return_object() { return Handle::from_promise(*this); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception();
  Resumption await_transform(Wait wait);
  Resumption await_transform(Condition condition);
  Resumption await_transform(Running other);
  Resumption await_transform(Routine child);  // runs on the same component
  Resumption await_transform(const Tween& tween);
  template <class T> TaskResumption<T> await_transform(const Task<T>& task) { return {WaitFor(*task.state), task}; }
  bool WaitFor(class TaskState& task);

  CoroutineSelf self;
  std::uint32_t slot = ~0u;
};

// What g++ 12 and the language let a coroutine take: values, no references but *this, no lambdas.
template <class A> constexpr bool CanBePassed() {
  using V = std::remove_cvref_t<A>;
  if constexpr (!requires { sizeof(V); }) return false;
  else if constexpr (std::is_reference_v<A>) return std::is_base_of_v<Entity, V>;
  else return !std::is_aggregate_v<V> || std::is_trivially_destructible_v<V>;
}
template <class... A> struct std::coroutine_traits<Routine, A...> {
  static_assert((CanBePassed<A>() && ...),
                "pass by value, and no lambdas: references may be gone when a routine goes on; records with texts need "
                "a constructor");
  using promise_type = Routine::promise_type;
};
