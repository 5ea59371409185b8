// The bubble with what the player can do to a member of his team. It goes with the next touch beside it.
#pragma once
#include "engine/Interface.h"

class TeamPopoverBehaviour : public Component {
 public:
  void PlaceOver(Ref<Object> rowButton);  // or below it, where the panel ends above

 private:
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisabled() override { object->Destroy(); }

  Ref<Object> FromUpPanel, FromDownPanel;  // the tails: up to a row above, down to one below
  float distance = 70, aside = 130;        // pixels from the button's middle to the bubble's edge, and to its middle
  int createdIn = 0;                       // this frame
};
