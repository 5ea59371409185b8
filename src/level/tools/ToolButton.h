// A tool's button below the field: how many of it are left, and whether it is chosen.
#pragma once
#include "engine/View.h"
#include "foundation/rewards/GiftType.h"

class ToolButton : public Component {
 public:
  enum class Look { Ready, Chosen, Covered };  // covered: another one is chosen
  void Show(int amount, Look look);
  void Press();                   // as a tap does
  void SetLifted(bool isLifted);  // over all that darkens the level

  Boosters Tool = Boosters::None;
  Ref<Object> Shown;  // grows when chosen
  Ref<Picture> Slot;
  Sprite PlainSlot, ChosenSlot;
  Ref<Object> Glow, Cover;
  Ref<Label> Count;  // on its badge, one of three
  Ref<Object> Buy, Tick;

 private:
  Look look = Look::Ready;
};
