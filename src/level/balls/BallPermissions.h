// Behaviours that let a ball explode or be hit only by balls of certain kinds: those that they list, or all others.
#pragma once
#include "level/balls/MainOneToManySubTypes.h"
#include "level/balls/OnActionBase.h"

class PermissionByBallTypes : public OnActionBase {
 public:
  bool IsWhiteList = true;
  std::vector<MainOneToManySubTypes> TypesToAccept;

 protected:
  bool OnAction(const BallActionData& data) override;
};

class OnExplodePermissionByBallTypes : public PermissionByBallTypes {};

class OnGetAffectedPermissionByBallTypes : public PermissionByBallTypes {
 protected:
  bool OnAction(const BallActionData& data) override;  // an empty list lets all hit it
};
