// What work costs: the time that this thread has had of the processor. Other programs hardly disturb it, and what
// graphics drivers do on threads of their own doesn't count.
#pragma once
#include <algorithm>
#include <ctime>
#include <vector>

inline double SecondsOn(clockid_t clock) {
  timespec time;
  clock_gettime(clock, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

template <class F> double MillisecondsOf(F work) {
  double start = SecondsOn(CLOCK_THREAD_CPUTIME_ID);
  work();
  return (SecondsOn(CLOCK_THREAD_CPUTIME_ID) - start) * 1000;
}

// The time that half of them don't reach: a few slow ones don't move it.
inline double MiddleOf(std::vector<double> times) {
  if (times.empty()) return 0;
  std::ranges::nth_element(times, times.begin() + long(times.size() / 2));
  return times[times.size() / 2];
}
