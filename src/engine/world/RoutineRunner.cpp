/*
 * Runs coroutines in reusable slots and resumes each when its wait is over. An awaited Wait or
 * Condition becomes an entry in the list of its phase, which Resume goes through; an awaited
 * routine, tween or unfinished task gets a Waker instead, which fills the ready list for
 * ResumeReady. Entries carry the slot's number and wait count, so those of an ended routine or an
 * earlier wait are ignored. Continue resumes the frames, and Release frees the slot and tells the
 * waiters, whether a routine ended or was stopped.
 */
#include "engine/world/RoutineRunner.h"

#include "engine/Tween.h"
#include "engine/motion/Motion.h"
#include "engine/world/Errors.h"
#include "engine/world/World.h"

static RoutineRunner& Runner() { return *World::Now().routines; }

// --- the face
bool Running::IsRunning() const { return World::IsThere() && Runner().IsRunning(*this); }
void Running::Stop() {
  if (World::IsThere()) Runner().Stop(*this);
}
Running Component::Run(Routine&& routine) { return Runner().Start(this, std::move(routine)); }
Running Component::Run(Routine& kept) { return Runner().Start(this, kept); }
void Component::StopRoutines() {
  if (routines) Runner().StopAll(this);
}

// A frame that still has a slot may be running at this moment. Clearing isKept hands it to the
// runner, whose Release destroys it, at once or after it next suspends.
Routine::~Routine() {
  if (!handle) return;
  auto slot = handle.promise().slot;
  if (slot == ~0u) {
    handle.destroy();
  } else {
    Runner().slots[slot].isKept = false;
    Runner().Stop(slot);
  }
}
void Routine::promise_type::unhandled_exception() { Log::Error("Routine: {0}", CaughtError()); }

Resumption Routine::promise_type::await_transform(Wait wait) {
  // A routine that was stopped while it ran gets no new entry: it suspends here, and Continue then
  // releases it.
  if (Runner().IsStopping(slot)) return {false};
  auto entry = Runner().NewWait(slot);
  if (wait.seconds > 0) entry.due = World::Now().time + wait.seconds;
  Runner().waits[int(wait.kind)].push_back(std::move(entry));
  return {false};
}
Resumption Routine::promise_type::await_transform(Condition condition) {
  if (Runner().IsStopping(slot)) return {false};
  auto entry = Runner().NewWait(slot);
  entry.isMet = OrGone(self, std::move(condition));
  Runner().waits[int(Wait::For::Frame)].push_back(std::move(entry));
  return {false};
}
Resumption Routine::promise_type::await_transform(Running other) { return {Runner().Await(slot, other)}; }
// Start runs the child up to its first wait. If it has ended by then, Await finds it no longer
// running and the parent goes on without suspending.
Resumption Routine::promise_type::await_transform(Routine child) {
  if (Runner().IsStopping(slot)) return {false};
  return {Runner().Await(slot, Runner().Start(Runner().slots[slot].host.Get(), std::move(child)))};
}
Resumption Routine::promise_type::await_transform(const Tween& tween) {
  if (Runner().IsStopping(slot)) return {false};
  if (!tween.IsPlaying()) return {true};
  World::Now().motion->WhenDone(tween, Runner().Waker(slot));
  return {false};
}
bool Routine::promise_type::WaitFor(TaskState& task) {
  if (Runner().IsStopping(slot)) return false;
  if (task.isDone) return true;
  task.Then(Runner().Waker(slot));
  return false;
}

// --- the runner
RoutineRunner::~RoutineRunner() {
  for (std::uint32_t i = 0; i < slots.size(); ++i)
    if (slots[i].isUsed) Release(i);
}

Running RoutineRunner::HandleOf(std::uint32_t slot) const {
  Running r;
  r.slot = slot;
  r.number = slots[slot].number;
  return r;
}
bool RoutineRunner::IsRunning(Running r) const {
  return r.slot < slots.size() && slots[r.slot].isUsed && slots[r.slot].number == r.number;
}

Running RoutineRunner::Start(Component* host, Routine&& routine) {
  return Begin(host, std::exchange(routine.handle, {}), false);
}
// A kept routine that still has a slot stays with the host it was started for, whatever host is
// given here.
Running RoutineRunner::Start(Component* host, Routine& kept) {
  if (kept.IsDone()) return {};
  auto slot = kept.handle.promise().slot;
  if (slot == ~0u) return Begin(host, kept.handle, true);
  slots[slot].isStopping = false;  // it runs already, or is about to stop
  return HandleOf(slot);
}

// Each slot of each run of the game has numbers of its own: a task that an earlier run has left behind wakes nobody.
static std::uint32_t numbersSoFar = 0;

Running RoutineRunner::Begin(Component* host, Routine::Handle frame, bool isKept) {
  if (!frame) return {};
  if (!host->object->IsActiveInTree()) {
    Log::Warning("{0} is hidden and runs no routine", host->object->Name);
    if (!isKept) frame.destroy();
    return {};
  }
  if (unused.empty()) {
    unused.push_back(std::uint32_t(slots.size()));
    slots.emplace_back();
    // Slots begin 65536 numbers apart and Release adds one for each routine, so a slot can serve
    // that many before it reaches the numbers of the next.
    slots.back().number = numbersSoFar += 1 << 16;
  }
  std::uint32_t slot = unused.back();
  unused.pop_back();
  auto& s = slots[slot];
  s.frame = frame;
  s.host = host;
  s.isUsed = true;
  s.isKept = isKept;
  ++host->routines;
  frame.promise().slot = slot;
  // Taken before the first stretch runs: the routine may end in it, and the slot's number would
  // then be that of a successor.
  Running running = HandleOf(slot);
  Continue(slot);
  return running;
}

void RoutineRunner::Continue(std::uint32_t slot) {
  auto frame = slots[slot].frame;
  if (frame.promise().self.IsGone()) return Release(slot);
  slots[slot].isRunning = true;
  // Entries for the wait that is just over stop counting, so a second wake for it does nothing.
  // The slot is looked up by index each time, because the routine may start others and so move the
  // vector.
  ++slots[slot].wait;
  ++depth;
  frame.resume();
  --depth;
  slots[slot].isRunning = false;
  if (frame.done() || slots[slot].isStopping) Release(slot);
  // Only the outermost call works off the ready list; nested ones leave it to that call.
  if (!depth) ResumeReady();
}

void RoutineRunner::Stop(std::uint32_t slot) {
  if (slots[slot].isRunning) slots[slot].isStopping = true;
  else Release(slot);
}
void RoutineRunner::Stop(Running r) {
  if (IsRunning(r)) Stop(r.slot);
}
void RoutineRunner::StopAll(Component* host) {
  for (std::uint32_t i = 0; i < slots.size(); ++i)
    if (slots[i].isUsed && slots[i].host.Get() == host) Stop(i);
}

void RoutineRunner::Release(std::uint32_t slot) {  // the slot first, the frame last: its locals may start routines
  auto& s = slots[slot];
  auto frame = s.frame;
  bool isKept = s.isKept;
  auto waiters = std::move(s.waiters);
  if (s.host) --s.host->routines;
  // The raised number makes handles and entries of the ended routine stale.
  auto [number, wait] = std::pair(s.number + 1, s.wait);
  s = {};
  s.number = number;
  s.wait = wait;
  unused.push_back(slot);
  frame.promise().slot = ~0u;
  if (!isKept) frame.destroy();
  for (auto& w : waiters) w();
}

// --- waits
RoutineRunner::Entry RoutineRunner::NewWait(std::uint32_t slot) {
  return {slot, slots[slot].number, ++slots[slot].wait, World::Now().frame, 0, {}};
}
// A running routine doesn't count either, as its frame can't be resumed while it is on the stack.
bool RoutineRunner::Counts(const Entry& e) const {
  if (e.slot >= slots.size()) return false;
  auto& s = slots[e.slot];
  return s.isUsed && s.number == e.number && s.wait == e.wait && !s.isRunning;
}
// Holds numbers and no pointer, so it may outlive the routine. It only queues an entry; Counts
// decides later whether that still means anything.
Function<void()> RoutineRunner::Waker(std::uint32_t slot) {
  struct Wake {
    std::uint32_t slot, number, wait;
  };
  auto e = NewWait(slot);
  return [w = Wake{e.slot, e.number, e.wait}] {
    if (World::IsThere()) Runner().ready.push_back({w.slot, w.number, w.wait, 0, 0, {}});
  };
}
bool RoutineRunner::Await(std::uint32_t slot, Running other) {
  if (IsStopping(slot)) return false;
  if (!IsRunning(other)) return true;
  slots[other.slot].waiters.push_back(Waker(slot));
  return false;
}
void RoutineRunner::WhenDone(Running running, Function<void()> job) {
  if (IsRunning(running)) slots[running.slot].waiters.push_back(std::move(job));
  else job();
}

void RoutineRunner::ResumeReady() {
  for (std::size_t i = 0; i < ready.size(); ++i) {
    if (!Counts(ready[i])) continue;
    ++depth;  // others that get ready meanwhile join this list
    Continue(ready[i].slot);
    --depth;
  }
  ready.clear();
}

void RoutineRunner::Resume(Wait::For phase) {
  ResumeReady();
  // The list is taken out first, so a wait that begins during this pass is not looked at before
  // the next one.
  auto now = std::exchange(waits[int(phase)], std::move(spare));
  for (auto& e : now) {
    if (!Counts(e)) continue;
    // A wait of 0.5 s begun in frame 10 at time 2.0 is over in the first frame after 10 whose time
    // has reached 2.5.
    bool isOver = phase != Wait::For::Frame || (e.frame < World::Now().frame && e.due <= World::Now().time);
    if (isOver && e.isMet) {
      try {
        isOver = e.isMet();
      } catch (...) {
        Log::Error("Until: {0}", CaughtError());
        Stop(e.slot);
        continue;
      }
    }
    if (isOver) Continue(e.slot);
    else waits[int(phase)].push_back(std::move(e));
  }
  now.clear();
  spare = std::move(now);
}
