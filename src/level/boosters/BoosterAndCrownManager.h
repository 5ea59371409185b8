// The special balls that the player takes along into the next level. What was chosen stays so until a level begins.
#pragma once
#include "engine/Service.h"
#include "foundation/rewards/GiftType.h"

class BoosterAndCrownManager : public Entity {
 public:
  static inline Service<BoosterAndCrownManager> Instance;
  static constexpr GiftType kinds[]{GiftType::Rocket, GiftType::Bomb, GiftType::Disco};

  bool& IsActive(GiftType kind);
  // A level begins: whether it gets one. Of those that cost nothing for now it does, chosen or not.
  bool Take(GiftType kind);

  bool rocketActive = false, bombActive = false, discoActive = false;
  bool crownLevelThree = false;  // the player has seen the third crown of these
};
