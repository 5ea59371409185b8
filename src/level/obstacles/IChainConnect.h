// What the end of a chain can hold: balls, goal balls and locks.
#pragma once
#include "engine/Physics.h"

struct ChainConnectionData {  // how it is while it hangs; in the level file
  bool IsColliderEnabled = true;
  BodyType RBType = BodyType::Dynamic;
};

class IChainConnect {
 public:
  virtual ~IChainConnect() = default;
  virtual void OnChainConnect(const ChainConnectionData& data) = 0;
  virtual void OnChainDisconnect() = 0;
  virtual bool IsConnectedToAnyChain() const = 0;
};
