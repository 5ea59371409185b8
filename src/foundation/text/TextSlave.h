// Shows what another label shows, a second later at most. Nothing uses it today.
#pragma once
#include "engine/Text.h"
#include "foundation/common/SlowBehaviour.h"

class TextSlave : public SlowBehaviour {
 public:
  Ref<Label> master;

 private:
  void SlowLateUpdate() override { Get<Label>()->Text = master->Shown(); }
};
