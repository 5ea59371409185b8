// Which of the lucky wheels beside the road the player has turned. They can be turned in any order.
#pragma once
#include <vector>

struct WheelsTurned {  // all up to a level, and further on single ones
  int LastClaim = 0;   // how far the player was then
  int AllUpTo = 0;
  std::vector<int> Levels;
  void MergeWith(const WheelsTurned& elsewhere);
};

class TurnedWheels {
 public:
  static bool Has(int level);  // that of this level
  static void Add(int level);

  static WheelsTurned Load();
  static void Save(const WheelsTurned& wheels);
};
