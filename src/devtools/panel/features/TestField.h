// What testers write into a field.
#pragma once
#include "engine/Interface.h"

std::optional<int> NumberIn(const Ref<TextField>& field);                         // a whole one
std::optional<int> CutNumberIn(const Ref<TextField>& field);                      // 12 of 12.7
std::optional<int> TakeNumber(const Ref<TextField>& field, const char* refusal);  // clears it, and logs a wrong one

// What a feature refuses is only a line in the log.
template <class F> void Attempt(F work) try { work(); } catch (const std::exception& problem) {
  Log::Warning("Tester | {0}", problem.what());
}
