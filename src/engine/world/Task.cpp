/*
 * Carries coroutine tasks from one wait to the next and takes in work from other threads. Finished
 * tasks post their waiters to a locked queue, which RunJobs empties. A suspended frame is owned by
 * a Turn, which resumes it or, when dropped or when its object has gone, fails the task and
 * destroys the frame. Waits for a phase of the frame lie in later until ResumeTasks finds them
 * over, while RunBeside works on a thread of its own and posts what follows.
 */
#include "engine/Task.h"

#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/Log.h"
#include "engine/world/Errors.h"
#include "engine/world/RoutineRunner.h"
#include "engine/world/World.h"

// --- state
TaskState::~TaskState() {
  // An error that Check has already passed on is not logged again.
  if (!error || isSeen) return;
  try {
    std::rethrow_exception(error);
  } catch (const Gone&) {  // the end of an object that waited is no failure
  } catch (...) {
    Log::Error("Task: {0}", CaughtError());
  }
}
// Even if the task has ended, the job is posted and not called, so it doesn't run inside the
// caller.
void TaskState::Then(Function<void()> job) {
  if (isDone) World::Post(std::move(job));
  else waiters.push_back(std::move(job));
}
void TaskState::Finish() {
  isDone = true;
  for (auto& w : waiters) World::Post(std::move(w));
  waiters.clear();
}
void TaskState::Fail(std::exception_ptr e) {
  // The first ending stands; a later failure changes nothing.
  if (isDone) return;
  error = std::move(e);
  Finish();
}
void TaskState::Drop() {
  auto dropped = std::exchange(waiters, {});  // they may hold the last references to this
}
void TaskState::Check() {
  if (!isDone) throw std::logic_error("the task hasn't ended yet");
  isSeen = true;
  if (error) std::rethrow_exception(error);
}

TaskBase::TaskBase(TaskState* s) : state(s) { ++s->users; }
TaskBase::TaskBase(const TaskBase& o) : TaskBase(o.state) {}
TaskBase& TaskBase::operator=(const TaskBase& o) {
  // Counted up first, so that assigning a task to itself doesn't bring the count to zero.
  ++o.state->users;
  if (!--state->users) delete state;
  state = o.state;
  return *this;
}
TaskBase::~TaskBase() {
  if (!--state->users) delete state;
}
void TaskBase::Fail(const std::string& message) const {
  state->Fail(std::make_exception_ptr(std::runtime_error(message)));
}

// --- the coroutine
TaskPromise::TaskPromise(TaskState* s) : task(s) {}
TaskPromise::TaskPromise(TaskState* s, CoroutineSelf self) : task(s), self(self) {}
TaskPromise::~TaskPromise() = default;
void TaskPromise::unhandled_exception() { task.state->Fail(std::current_exception()); }

// Continues a task, or ends it when the one whose function it is has gone or what it waits for is.
class TaskPromise::Turn {
 public:
  Turn(TaskPromise* promise, std::coroutine_handle<> frame) : promise(promise), frame(frame) {}
  // The source gives up the frame, so its destructor doesn't end a task that has moved on.
  Turn(Turn&& o) noexcept : promise(o.promise), frame(std::exchange(o.frame, {})) {}
  ~Turn() {
    if (frame) End("what it waited for is gone");
  }
  void operator()() {
    if (promise->self.IsGone()) return End("its object was destroyed");
    // The frame is let go before it resumes: it may finish or wait under another Turn, and this
    // one must not end it afterwards.
    std::exchange(frame, {}).resume();
  }

 private:
  void End(const char* why) {
    auto ended = std::exchange(frame, {});
    // The promise lies inside the frame, so the task is failed first and the frame destroyed last.
    promise->task.state->Fail(std::make_exception_ptr(Gone(why)));
    ended.destroy();
  }
  TaskPromise* promise;
  std::coroutine_handle<> frame;
};

void TaskPromise::ResumeAfter(const TaskBase& other, std::coroutine_handle<> frame) {
  other.state->Then(Turn(this, frame));
}
void TaskPromise::ResumeAfter(Wait wait, std::coroutine_handle<> frame) {
  World::Now().ResumeLater(wait, {}, Turn(this, frame));
}
void TaskPromise::ResumeAfter(Condition condition, std::coroutine_handle<> frame) {
  // Once the object has gone the condition counts as met, and Turn then ends the task instead of
  // resuming it.
  World::Now().ResumeLater(NextFrame(), OrGone(self, std::move(condition)), Turn(this, frame));
}
void TaskPromise::ResumeAfter(Running running, std::coroutine_handle<> frame) {
  // WhenDone may call the job at once or from within Release; posting makes the task go on from
  // RunJobs instead.
  World::Now().routines->WhenDone(running, [turn = Turn(this, frame)]() mutable { World::Post(std::move(turn)); });
}

void World::ResumeLater(Wait wait, Function<bool()> isMet, Function<void()> resume) {
  later.push_back({wait.kind, wait.seconds > 0 ? time + wait.seconds : 0, frame, std::move(isMet), std::move(resume)});
}
void World::ResumeTasks(Wait::For phase) {
  // Waits of all phases share this list. Those not yet over are put back, and new ones from
  // resumed tasks join them unexamined until the next pass.
  auto now = std::exchange(later, {});
  for (auto& l : now) {
    bool isOver = l.phase == phase && (phase != Wait::For::Frame || (l.frame < frame && l.due <= time));
    if (isOver && l.isMet) {
      try {
        isOver = l.isMet();
      } catch (...) {
        Log::Error("Until: {0}", CaughtError());
        continue;  // dropping it ends the task
      }
    }
    if (isOver) l.resume();
    else later.push_back(std::move(l));
  }
}

// --- the main thread's queue. Threads may outlive a world, and even main, so it is never taken down.
struct Jobs {
  std::mutex mutex;
  std::condition_variable noneBeside;
  std::vector<Function<void()>> waiting;
  int beside = 0, late = 0;
  // With beside at 3 and late at 1, this becomes true once two have ended.
  bool HaveAllCome() const { return beside <= late; }
};
static Jobs& AllJobs() {
  static auto* jobs = new Jobs;
  return *jobs;
}

void World::Post(Function<void()> job) {
  std::lock_guard lock(AllJobs().mutex);
  AllJobs().waiting.push_back(std::move(job));
}

void World::RunJobs() {  // until nothing is left: a chain of finished waits ends in one frame
  for (;;) {
    std::vector<Function<void()>> now;
    {
      // The lock covers the swap alone, as jobs may call Post, which takes the same mutex.
      std::lock_guard lock(AllJobs().mutex);
      now.swap(AllJobs().waiting);
    }
    if (now.empty()) return;
    for (auto& job : now) Guard(root, "job", [&] { job(); });
  }
}

void World::RunBeside(Function<void()> work, Function<void()> after) {
  // Held until the count is raised, so a quick thread can't lower it in EndBeside first. The work
  // must not throw: an exception that leaves a thread's function ends the program.
  std::lock_guard lock(AllJobs().mutex);
  std::thread([work = std::move(work), after = std::move(after)]() mutable {
    work();
    EndBeside(std::move(after));
  }).detach();
  ++AllJobs().beside;  // only if the system had a thread for it
}
void World::BeginBeside() {
  std::lock_guard lock(AllJobs().mutex);
  ++AllJobs().beside;
}
void World::EndBeside(Function<void()> after) {
  std::lock_guard lock(AllJobs().mutex);
  // Queued under the same lock that lowers the count, so whoever sees the work ended finds its job
  // in the queue.
  AllJobs().waiting.push_back(std::move(after));
  --AllJobs().beside;
  if (AllJobs().HaveAllCome()) AllJobs().noneBeside.notify_all();
}
int World::CountBeside() {
  std::lock_guard lock(AllJobs().mutex);
  return AllJobs().beside;
}
bool World::WaitBeside(double seconds) {
  std::unique_lock lock(AllJobs().mutex);
  return AllJobs().noneBeside.wait_for(lock, std::chrono::duration<double>(seconds),
                                       [] { return AllJobs().HaveAllCome(); });
}
void World::ExpectLate(int count) {
  std::lock_guard lock(AllJobs().mutex);
  AllJobs().late += count;
  if (AllJobs().HaveAllCome()) AllJobs().noneBeside.notify_all();
}
