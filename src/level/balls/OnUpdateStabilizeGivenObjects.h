// Parts of a ball that don't turn with it.
#pragma once
#include "level/balls/OnActionBase.h"

class OnUpdateStabilizeGivenObjects : public OnActionBase {
 public:
  float RotationToKeep = 0;  // degrees
  bool isLocalRotation = false;
  std::vector<Ref<Object>> ObjsToStabilize;

 private:
  bool OnAction(const BallActionData& data) override;
};
