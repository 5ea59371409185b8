// The occasions on which behaviours of a ball act, and what they are told then.
#pragma once
#include "engine/Physics.h"

// Templates name them.
enum class BallSlot {
  OnStart,
  OnCreate,  // nothing raises this one and the next yet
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
  OnOverlapNeighbors,  // nothing raises it yet
  OnGameTick,
  OnObjDisable,
  OnObjDestroy,
};

struct BallActionData {
  BallActionData() {}
  static BallActionData ByPlayer() {
    BallActionData data;
    data.isFromUserInput = true;
    return data;
  }
  void SetLastInteractedBall(std::string mainType, std::string subType) {
    LastInteractedBallMainType = std::move(mainType);
    LastInteractedBallSubType = std::move(subType);
  }

  std::string PreviousSubType;             // before the last change of type
  std::string LastInteractedBallMainType;  // of the ball whose explosion hits this one
  std::string LastInteractedBallSubType;
  Ref<Collider> ColliderData;    // the other one of the last overlap
  Contact ContactData;           // the last contact
  bool isFromUserInput = false;  // a tap of the player did it
  bool isFromBoosterInput = false;
  float waitTime = 0;  // seconds; a delay that the caller asks for
};

// All handlers run, in the order in which they were added; the answer of the last one counts.
using BallAction = Event<bool(const BallActionData&)>;
