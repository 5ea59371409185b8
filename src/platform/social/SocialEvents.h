// Tells a social network what the players that it has brought do in the game.
#pragma once
#include "engine/Decimal.h"
#include "engine/Service.h"

class SocialEvents : public Entity {
 public:
  static inline Service<SocialEvents> Instance;

  virtual void Send(std::string event) = 0;
  virtual void SendPurchase(Decimal price, std::string currency) = 0;
};
