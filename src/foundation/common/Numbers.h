// Counting up to a limit.
#pragma once
#include <algorithm>

inline int IncrementUpTo(int n, int max) { return n == max ? max : n + 1; }

// A negative increase changes nothing.
inline void IncreaseUpTo(int& n, int increase, int max) {
  if (increase < 0) return;
  n = int(std::min<long long>(static_cast<long long>(n) + increase, max));
}
inline bool TryIncreaseUpTo(int& n, int increase, int max) {  // false if it is at the limit
  if (n == max) return false;
  IncreaseUpTo(n, increase, max);
  return true;
}

inline int ToNextMultipleOf(int n, int m) { return n % m ? m * (n / m + 1) : n; }
