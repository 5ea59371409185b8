// Runs the routines of all components.
#pragma once
#include "engine/Component.h"

// Asks no more once the one whose function waits has gone: the coroutine ends then.
inline Function<bool()> OrGone(CoroutineSelf self, Condition condition) {
  return [self, isMet = std::move(condition.isMet)] { return self.IsGone() || isMet(); };
}

class RoutineRunner {
 public:
  ~RoutineRunner();
  Running Start(Component* host, Routine&& routine);
  Running Start(Component* host, Routine& kept);
  void Stop(Running running);
  void StopAll(Component* host);
  bool IsRunning(Running running) const;

  void Resume(Wait::For phase);  // those whose wait is over
  void ResumeReady();            // those whose task, movement or other routine has ended
  void WhenDone(Running running, Function<void()> job);

 private:
  friend class Routine;
  struct Slot {
    Routine::Handle frame;
    Ref<Component> host;       // a routine may destroy it and run on to its next wait
    std::uint32_t number = 1;  // of the routine that has the slot now
    std::uint32_t wait = 0;    // of its present wait: entries for earlier ones no longer count
    bool isUsed = false, isRunning = false, isStopping = false, isKept = false;
    std::vector<Function<void()>> waiters;
  };
  struct Entry {  // a wait
    std::uint32_t slot, number, wait;
    int frame = 0;
    double due = 0;
    Function<bool()> isMet;
  };
  Entry NewWait(std::uint32_t slot);
  Function<void()> Waker(std::uint32_t slot);
  bool Counts(const Entry& entry) const;
  bool Await(std::uint32_t slot, Running other);
  bool IsStopping(std::uint32_t slot) const { return slots[slot].isStopping; }
  Running HandleOf(std::uint32_t slot) const;
  Running Begin(Component* host, Routine::Handle frame, bool isKept);
  void Continue(std::uint32_t slot);
  void Stop(std::uint32_t slot);
  void Release(std::uint32_t slot);

  std::vector<Slot> slots;
  std::vector<std::uint32_t> unused;
  std::vector<Entry> waits[3], ready;
  std::vector<Entry> spare;  // empty; its memory serves the next list of waits
  int depth = 0;             // how many run now, one within the other
};
