// An animal that walks from place to place on the map, rests at each and comes back the same way. Out of sight it
// stands still.
#pragma once
#include "engine/View.h"

class MapAnimalMovement : public Component {
 public:
  Ref<Object> movePositions;    // its children are the places, in their order
  int currentPosition = 0;      // the place that it stands at or comes from
  bool flippableAnimal = true;  // it comes back; otherwise it stays at the last place
  bool flipCharacter = false;   // it is on its way back
  float walkTime = 1.5f;        // seconds for a metre

 private:
  void OnAwake() override;
  void OnUpdate() override;
  bool IsInView() const;
  Routine Walk();
  int NextPosition();  // below zero: it stays
  void FaceTo(Vector2 target);
  bool isSeen = false;
  Dice dice;  // its own: what an animal does must not change how balls fall
  Running walk;
};
