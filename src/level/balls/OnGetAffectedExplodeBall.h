// A ball that a neighbour's pop hits goes off as well, if it may.
#pragma once
#include "level/balls/OnActionBase.h"

class OnGetAffectedExplodeBall : public OnActionBase {
 protected:
  bool OnAction(const BallActionData& data) override;
};
