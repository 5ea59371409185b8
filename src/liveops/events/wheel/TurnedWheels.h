// Which of the lucky wheels beside the road the player has turned. They can be turned in any order.
#pragma once

class TurnedWheels {
 public:
  static bool Has(int level);  // that of this level
  static void Add(int level);
};
