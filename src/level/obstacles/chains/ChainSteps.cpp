// Steps that make the chains of a level ready, once all that they hold is there.
#include "level/core/TickBase.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/chains/LevelObjChain.h"

static std::vector<Ref<LevelObjChain>> AllChains() {
  std::vector<Ref<LevelObjChain>> all;
  if (auto registry = LevelObjsManager::Instance)
    for (auto* type : {"Chain", "ImpenetrableChain"})
      for (auto& chain : registry->GetAll<LevelObjChain>(type)) all.push_back(chain);
  return all;
}

class TickConnectAllChains : public TickBase {
  bool willWait() const override { return false; }
  Routine Tick() override {
    for (auto& chain : AllChains()) {
      chain->SetChainFirstConnectedObj();
      chain->SetChainSecondConnectedObj();
    }
    co_return;
  }
};
DESCRIBE(TickConnectAllChains)

// The links' own colliders are for the level editor, which finds a chain by them. In play its line is solid.
class TickDisableChainLinkColliders : public TickBase {
  bool willWait() const override { return false; }
  Routine Tick() override {
    for (auto& chain : AllChains())
      for (auto& link : chain->GetChainLinks())
        if (auto collider = link.ChainLinkObj->Get<CapsuleCollider>()) collider->SetEnabled(false);
    co_return;
  }
};
DESCRIBE(TickDisableChainLinkColliders)
