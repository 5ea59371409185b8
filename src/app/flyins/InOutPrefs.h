// One flight of rewards: how it goes, from where to where, and what happens on the way.
//
//   auto& flights = *InOutManager::Instance;
//   auto flight = flights.CreateInOut(25, chest, counter, flights.dailyRewardInOutRule);
//   flight->ForEachParticleStopActions.Add(this, [this] { Cheer(); });
//   flight->Play();
#pragma once
#include <memory>

#include "app/flyins/InOutRule.h"

class InOutPrefs : public InOutTuning, public std::enable_shared_from_this<InOutPrefs> {
 public:
  void Apply(const InOutRule& rule);
  Running Play();               // its first hooks have run on return
  void CheckAndSetPositions();  // the ends of the path, from what they follow or from the waypoints
  float GetNormalMidPointScale() const { return (StartScale + EndScale) / 2; }

  std::string InOutName, InOutDescription;  // of the rule
  const int ID = ++lastId;
  bool IsInOutFinished = false;

  Ref<Object> GivenInOutObject;       // flies itself
  Template GivenInOutTemplate;        // copies of it fly; without either, copies of the manager's template
  bool WillSetGivenInOutObj = false;  // what was made from the manager's template becomes the given object
  bool DestroyCreatedInOut = true;    // when it lands
  Ref<Object> TargetObject;           // its animation plays at each landing

  Vector2 StartPosition, EndPosition;
  // Where these are when an item starts goes before the above.
  Ref<Object> StartPositionTransform, EndPositionTransform;
  std::vector<Vector2> Positions;  // waypoints of a curved path, with both ends
  std::vector<float> TimeOffsets;  // when it comes by, from 0 to 1

  int CurrentAmount = 0;           // items started
  int CurrentlyInMotionCheck = 0;  // and not yet landed

  // In this order. Add to them and leave alone what others have added.
  Event<> StartActions, BeforeActions;
  Event<> InProgressActions;            // before each item
  Event<> ForEachParticleStartActions;  // before it is shown
  Event<> AfterDropStartActions;        // when it has dropped and sets off along its curve
  Event<> ForEachParticleStopActions;   // when it has landed
  Event<> AfterParticleSpawnActions;    // when the last one has started
  Event<> AfterActions, FinishActions;  // when all have landed

 private:
  static inline int lastId = 0;
};
