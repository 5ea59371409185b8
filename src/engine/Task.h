// Tasks: work with a result that takes time, such as a question to a server.
//
//   Task<int> Board::LoadRank() {
//     Session session = co_await PrepareSession();
//     co_return co_await GameServer::Instance->Rank(session);
//   }
//
// A task starts at once and belongs to nobody: it runs to its end whatever happens on the screen, and any number may
// wait for it. Everything after a co_await runs on the main thread. An error reaches whoever waits; one that nobody
// has awaited is logged. Only when the object whose function it is has been destroyed does it end early, silently.
#pragma once
#include <exception>
#include <optional>

#include "engine/Routine.h"

class TaskState {  // lives as long as a Task refers to it
 public:
  virtual ~TaskState();
  void Then(Function<void()> job);  // on the main thread, in a later turn of its queue
  void Finish();
  void Fail(std::exception_ptr e);
  void Drop();
  void Check();  // throws the error, if there was one
  bool isDone = false, isSeen = false;
  int users = 0;
  std::exception_ptr error;

 private:
  std::vector<Function<void()>> waiters;
};
template <class T> struct TaskResult final : TaskState { std::optional<T> value; };
template <> struct TaskResult<void> final : TaskState {};

class TaskBase {
 public:
  explicit TaskBase(TaskState* s);
  TaskBase(const TaskBase& o);
  TaskBase& operator=(const TaskBase& o);
  ~TaskBase();
  bool IsDone() const { return state->isDone; }
  bool HasFailed() const { return state->error != nullptr; }
  void Fail(const std::string& message) const;
  void Drop() const { state->Drop(); }  // it will never finish: tasks that wait for it end silently
  void Forget() const {}                // says that nobody waits

 protected:
  friend struct Routine::promise_type;
  friend struct TaskPromise;
  TaskState* state;
};

template <class T = void> class [[nodiscard]] Task : public TaskBase {
 public:
  struct promise_type;
  Task() : TaskBase(new TaskResult<T>) {}  // one that is finished by hand

  T Result() const {
    state->Check();
    if constexpr (!std::is_void_v<T>) return *static_cast<TaskResult<T>*>(state)->value;
  }
  template <class... V> void Finish(V&&... value) const {
    if (state->isDone) return;
    if constexpr (!std::is_void_v<T>) static_cast<TaskResult<T>*>(state)->value.emplace(std::forward<V>(value)...);
    state->Finish();
  }

 private:
  explicit Task(const TaskBase& t) : TaskBase(t) {}
};

struct TaskPromise {  // what is the same for all tasks
  explicit TaskPromise(TaskState* s);
  TaskPromise(TaskState* s, CoroutineSelf self);
  ~TaskPromise();
  std::suspend_never initial_suspend() noexcept { return {}; }
  std::suspend_never final_suspend() noexcept { return {}; }
  void unhandled_exception();
  void ResumeAfter(const TaskBase& other, std::coroutine_handle<> frame);
  void ResumeAfter(Wait wait, std::coroutine_handle<> frame);
  void ResumeAfter(Condition condition, std::coroutine_handle<> frame);
  void ResumeAfter(Running running, std::coroutine_handle<> frame);
  TaskState* State() const { return task.state; }
  TaskBase task;
  CoroutineSelf self;
  class Turn;
};
template <class T> struct TaskReturn : TaskPromise {
  TaskReturn() : TaskPromise(new TaskResult<T>) {}
  template <class First, class... More> TaskReturn(First&& first, More&&...)
      : TaskPromise(new TaskResult<T>, CoroutineSelf(first)) {}
  void return_value(T value) {
    static_cast<TaskResult<T>*>(this->State())->value.emplace(std::move(value));
    this->State()->Finish();
  }
};
template <> struct TaskReturn<void> : TaskPromise {
  TaskReturn() : TaskPromise(new TaskResult<void>) {}
  template <class First, class... More> TaskReturn(First&& first, More&&...)
      : TaskPromise(new TaskResult<void>, CoroutineSelf(first)) {}
  void return_void() { State()->Finish(); }
};
template <class T> struct Task<T>::promise_type : TaskReturn<T> {
  using TaskReturn<T>::TaskReturn;
  Task get_return_object() { return Task(this->task); }
};

template <class T> struct TaskAwaiter {
  Task<T> task;
  bool await_ready() const { return task.IsDone(); }
  template <class P> void await_suspend(std::coroutine_handle<P> h) { h.promise().ResumeAfter(task, h); }
  T await_resume() const { return task.Result(); }
};
template <class W> struct WaitAwaiter {
  W wait;
  bool await_ready() const { return false; }
  template <class P> void await_suspend(std::coroutine_handle<P> h) { h.promise().ResumeAfter(std::move(wait), h); }
  void await_resume() const {}
};
template <class T> TaskAwaiter<T> operator co_await(const Task<T>& task) { return {task}; }
inline WaitAwaiter<Wait> operator co_await(Wait wait) { return {wait}; }
inline WaitAwaiter<Condition> operator co_await(Condition condition) { return {std::move(condition)}; }
inline WaitAwaiter<Running> operator co_await(Running running) { return {running}; }

template <class T, class... A> struct std::coroutine_traits<Task<T>, A...> {
  static_assert((CanBePassed<A>() && ...),
                "pass by value, and no lambdas: references may be gone when a task goes on; records with texts need a "
                "constructor");
  using promise_type = typename Task<T>::promise_type;
};
