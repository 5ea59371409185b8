// Lets those who change the same thing on the game server do it one after the other:
//
//   auto mine = co_await turns.Take();  // the next one's turn comes once this is gone
#pragma once
#include "engine/Task.h"

class Turns : public Entity {
 public:
  using Turn = std::shared_ptr<int>;
  Task<Turn> Take() {
    while (!last.expired()) co_await NextFrame();
    auto mine = std::make_shared<int>();
    last = mine;
    co_return mine;
  }

 private:
  std::weak_ptr<int> last;
};
