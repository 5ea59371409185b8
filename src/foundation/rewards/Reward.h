// Tables of rewards that designers write here and put online.
#pragma once
#include "engine/Describe.h"
#include "foundation/rewards/GiftType.h"

struct Reward {
  GiftType Type = GiftType::None;
  int Amount = 0;
};

struct AbstractReward {
  void GenerateJson() { JsonToRemoteConfig = ToJson(Rewards); }
  std::vector<Reward> Rewards;
  std::string JsonToRemoteConfig;  // as the remote configuration holds them
};
