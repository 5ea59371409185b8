/*
 * Copies a rule into a flight, starts it through the manager and settles both ends of its path.
 */
#include "app/flyins/InOutPrefs.h"

#include "app/flyins/InOutManager.h"

void InOutPrefs::Apply(const InOutRule& rule) {
  // Assigns the tuning part alone, so hooks, places and ID stay.
  static_cast<InOutTuning&>(*this) = rule;
  InOutName = rule.Name;
  InOutDescription = rule.description;
}

// A shared_ptr must already own the flight, or shared_from_this throws.
Running InOutPrefs::Play() { return InOutManager::Instance->StartInOutRoutine(shared_from_this()); }

void InOutPrefs::CheckAndSetPositions() {
  if (Positions.size() >= 2) {
    StartPosition = Positions.front();
    EndPosition = Positions.back();
  } else if (Positions.size() == 1) {
    Log::Error("Positions length is smaller than 2! Using Given EndPosition...");
  } else {
    auto& manager = *InOutManager::Instance;
    if (StartPositionTransform) StartPosition = manager.PlaceOf(StartPositionTransform);
    if (EndPositionTransform) EndPosition = manager.PlaceOf(EndPositionTransform);
  }
}
