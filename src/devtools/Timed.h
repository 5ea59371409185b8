// How long something takes, by the device's clock or, accurately, by one that nobody sets.
//
//   auto packed = Timed<std::string>::CreateAccurate(&CompressionTool::CompressString, text);
//   Log::Info("{0} s for {1} letters", packed.ElapsedTime.TotalSeconds(), packed.Value.size());
//   TimeSpan span = Timing<>::MeasureHighAccuracy([] { ... });
#pragma once
#include <chrono>

#include "engine/DateTime.h"

// Both clocks have the same signature, so Timed::By takes either as a plain function pointer. Only
// the difference of two readings from the same clock means anything.
struct Stopwatch {
  using Reading = TimeSpan (*)();
  // If the device's clock is moved while the work runs, that goes into the result, which may even
  // be negative.
  static TimeSpan ByClock() { return {DeviceClock::UtcNow().Ticks()}; }
  static TimeSpan Accurate() {
    // steady_clock counts from an arbitrary start and never goes back, so a later reading is never
    // smaller than an earlier one.
    return TimeSpan::Seconds(
        std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count());
  }
};

template <class T = void> struct Timed {
  // The order of the two fields matters: By fills them with braces, and structured bindings take
  // them apart in the same order.
  T Value;
  TimeSpan ElapsedTime;
  template <class F, class... A> static Timed Create(F work, A&&... argument) {
    return By(&Stopwatch::ByClock, work, std::forward<A>(argument)...);
  }
  template <class F, class... A> static Timed CreateAccurate(F work, A&&... argument) {
    return By(&Stopwatch::Accurate, work, std::forward<A>(argument)...);
  }

 private:
  template <class F, class... A> static Timed By(Stopwatch::Reading now, F& work, A&&... argument) {
    auto begin = now();
    // The result gets a name so that the work is over before the clock is read again. If the work
    // throws, the exception goes on to the caller and there is no time.
    T value = work(std::forward<A>(argument)...);
    return {std::move(value), now() - begin};
  }
};

template <> struct Timed<void> {
  TimeSpan ElapsedTime;
  template <class F, class... A> static Timed Create(F work, A&&... argument) {
    // The comma drops whatever the work returns and yields 0, so that the int version can time
    // work that returns nothing.
    return {Timed<int>::Create([&] { return work(std::forward<A>(argument)...), 0; }).ElapsedTime};
  }
  template <class F, class... A> static Timed CreateAccurate(F work, A&&... argument) {
    return {Timed<int>::CreateAccurate([&] { return work(std::forward<A>(argument)...), 0; }).ElapsedTime};
  }
};

template <class T = void> struct Timing {  // the same without a name for it
  template <class... A> static auto Measure(A&&... work) { return Timed<T>::Create(std::forward<A>(work)...); }
  template <class... A> static auto MeasureHighAccuracy(A&&... work) {
    return Timed<T>::CreateAccurate(std::forward<A>(work)...);
  }
};
// With no result to hand on, the bare TimeSpan is returned instead of a Timed.
template <> struct Timing<void> {
  template <class... A> static TimeSpan Measure(A&&... work) {
    return Timed<>::Create(std::forward<A>(work)...).ElapsedTime;
  }
  template <class... A> static TimeSpan MeasureHighAccuracy(A&&... work) {
    return Timed<>::CreateAccurate(std::forward<A>(work)...).ElapsedTime;
  }
};
