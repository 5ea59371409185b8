// An effect that the level waits for, by the name of its group. It runs for as long as this lives.
//
//   Interaction game("Game");
#pragma once
#include "engine/Ref.h"

class Interaction : public Entity {
 public:
  explicit Interaction(std::string group, float waitTime = -1);  // seconds until the level goes on without it
  ~Interaction() override;

 private:
  std::string group;
};
