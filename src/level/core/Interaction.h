// An effect that the level waits for, by the name of its group. It runs for as long as this lives.
//
//   Interaction game("Game");
#pragma once
#include <string>

class Interaction {
 public:
  explicit Interaction(std::string group);
  ~Interaction();
  Interaction(const Interaction&) = delete;

 private:
  std::string group;
};
