#include "foundation/common/SlowBehaviour.h"

DESCRIBE(SlowBehaviour, updatePeriod)

void SlowBehaviour::OnUpdate() {
  remaining -= Time::Delta();
  if (remaining > 0) return;
  remaining += updatePeriod;  // after a long frame several frames in a row have an update
  isSlowLateDue = true;
  SlowUpdate();
}
void SlowBehaviour::OnLateUpdate() {
  if (std::exchange(isSlowLateDue, false)) SlowLateUpdate();
}
