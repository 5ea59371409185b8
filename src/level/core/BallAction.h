// What happens to balls, and with what.
#pragma once
#include "engine/Physics.h"

// The occasions on which behaviours of a ball can act. Templates name them.
enum class BallSlot {
  OnStart,
  OnCreate,
  OnEditorValidate,
  OnTypeChange,
  OnUpdate,
  OnExplodePermission,  // its answer decides whether OnExplode follows
  OnExplode,
  OnGetAffectedByNeighborPermission,  // the same for OnGetAffectedByNeighbor
  OnGetAffectedByNeighbor,
  OnContactEnter,
  OnContactExit,
  OnOverlapEnter,
  OnOverlapExit,
  OnOverlapNeighbors,
  OnGameTick,
  OnObjDisable,
  OnObjDestroy,
};

struct BallActionData {
  std::string PreviousSubType;                                        // before the last change of type
  std::string LastInteractedBallMainType, LastInteractedBallSubType;  // of the ball whose explosion hits this one
  Ref<Collider> ColliderData;                                         // the other one of the last overlap
  Contact ContactData;                                                // the last contact
  bool isFromUserInput = false, isFromBoosterInput = false;
  float waitTime = 0;
};

using BallAction = Event<bool(const BallActionData&)>;  // the answer of the last handler counts
