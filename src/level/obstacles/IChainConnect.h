// What the end of a chain can hold: balls, goal balls and locks.
#pragma once
#include "engine/Physics.h"

struct ChainConnectionData {  // how it is while it hangs; in the level file
  bool IsColliderEnabled = true;
  BodyType RBType = BodyType::Dynamic;
  friend bool operator==(const ChainConnectionData&, const ChainConnectionData&) = default;
};

class IChainConnect {
 public:
  virtual ~IChainConnect() = default;
  virtual void OnChainConnect(const ChainConnectionData& data) = 0;
  virtual void OnChainDisconnect(const ChainConnectionData& data) = 0;  // the same as when it was connected
  virtual bool IsConnectedToAnyChain() const = 0;
};
