/*
 * Gives local services their common behaviour: a delayed answer that may fail, and members kept as
 * JSON in a file named after the service. Recall reads that file and Remember writes it, both
 * through the type's description.
 */
#include "platform/StandIn.h"

#include "engine/Storage.h"
#include "engine/Time.h"
#include "platform/connectivity/Connectivity.h"

DESCRIBE(StandIn, Delay, IsOffline, Refuses, FailsWith)

std::string StandIn::Problem() const {
  bool isReachable = !IsOffline && Connectivity::Instance->IsReachable();
  return isReachable ? FailsWith : "there is no network";
}

// The problem is settled when Answer is called, so a change during the delay doesn't affect an
// answer under way. Even without a delay a frame passes.
static Task<> AnswerLater(float seconds, std::string problem) {
  double due = Time::Real() + seconds;  // also while the game stands still
  do co_await NextFrame();
  while (Time::Real() < due);
  if (!problem.empty()) throw std::runtime_error(problem);
}
Task<> StandIn::Answer() const { return AnswerLater(Delay, Problem()); }

static std::string FileOf(const std::string& name) { return "stand-ins/" + name + ".json"; }

void StandIn::Recall(void* self, const TypeData& type) {
  auto file = FileOf(name);
  if (!Files::Exists(file)) return;
  try {
    FromJson(Files::Read(file), self, type);
  } catch (const std::exception& e) {
    Log::Warning("{0}: {1}", file, e.what());
  }
}
// Destructors call this, and an exception leaving one would end the program: so errors are only
// logged.
void StandIn::Remember(const void* self, const TypeData& type) const {
  try {
    Files::Write(FileOf(name), ToJson(self, type));
  } catch (const std::exception& e) {
    Log::Error("{0}: {1}", FileOf(name), e.what());
  }
}
