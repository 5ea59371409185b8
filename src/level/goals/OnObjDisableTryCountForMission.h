// A ball that goes counts for the goals of its kind. Without this behaviour it goes for nothing.
#pragma once
#include "level/balls/OnActionBase.h"

class OnObjDisableTryCountForMission : public OnActionBase {
 protected:
  bool OnAction(const BallActionData& data) override;
};
