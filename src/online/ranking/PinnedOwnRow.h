// Holds the player's own row at the edge of a list while he has scrolled it out of sight there. Beside the ScrollList,
// whose rows have a height of their own; whoever fills that fills the copies, too.
#pragma once
#include "engine/Interface.h"

enum class PlayerSlot { Up, Down, Between, None };  // above what is seen of the list, below it, in it; not in the list

class PinnedOwnRow : public Component {
 public:
  int Index = -1;  // of the own row, from 0; below zero: there is none
  PlayerSlot Slot() const;
  Ref<Object> Up, Low;  // the copies, with all that is around them. Without Up, Low is there for both
  float Gap = 0;        // pixels between the list's foot and the copy there

 private:
  void OnEnabled() override { Show(); }
  void OnLateUpdate() override { Show(); }
  void Show();
};
