// A lock holds a ball or an obstacle until it has had its balls. Then it springs open and falls away.
#pragma once
#include "level/obstacles/IChainConnect.h"
#include "level/obstacles/locks/Padlock.h"

class LevelObjLock : public Padlock, public IChainConnect {
 public:
  void OnChainConnect(const ChainConnectionData& data) override;
  void OnChainDisconnect(const ChainConnectionData&) override { isConnectedToAnyChain = false; }
  bool IsConnectedToAnyChain() const override { return isConnectedToAnyChain; }

 private:
  void OnStart() override;
  void Begin() override;
  void Act() override;
  void LeaveField() override;
  void StayAlone() override;
  Routine RattleUntilItsTurn();

  bool IsSolidOnChain = false;  // balls meet it there too
  bool isConnectedToAnyChain = false;
};
