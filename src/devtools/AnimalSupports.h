// The balls that baby animals rest on, also by way of others: when they go, an animal comes down. In water they keep it
// from coming up.
#pragma once
#include <map>

class BallBase;

class AnimalSupports {
 public:
  void Find();  // as the balls lie now
  // 1 for a ball right at an animal, less for each further one between them, and 0 for all others.
  float PartOf(const BallBase& ball) const;

 private:
  std::map<int, float> parts;  // by the index of the ball
};
