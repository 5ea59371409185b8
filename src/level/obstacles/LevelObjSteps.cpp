// Steps that concern all obstacles and other placed objects of the level.
#include "level/core/GameRelevantDatas.h"
#include "level/core/InteractionManager.h"
#include "level/core/TickBase.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/view/LevelFieldsManager.h"

// Those of the field that is played take part in each pass.
class TickCallGameTickOnLevelObjs : public TickBase {
  Routine Tick() override {
    auto registry = LevelObjsManager::Instance;
    auto fields = LevelFieldsManager::Instance;
    if (!registry || !fields) co_return;
    auto* types = registry->GetLevelObjsByTypesCurrentGamefieldIndexByRef(fields->CurrentFieldIndex);
    if (!types) co_return;
    for (auto& [type, objects] : *types)
      for (std::size_t i = 0; i < objects.List.size(); ++i)
        if (auto levelObj = objects.List[i]) levelObj->GameTick();
  }
};
DESCRIBE(TickCallGameTickOnLevelObjs)

// When the level file is loaded: whoever needs all of them finds them now.
class TickCollectAllPresentLevelObjReferences : public TickBase {
  bool willWait() const override { return false; }
  Routine Tick() override {
    if (auto registry = LevelObjsManager::Instance) registry->OnLevelObjsLoaded.Raise();
    co_return;
  }
};
DESCRIBE(TickCollectAllPresentLevelObjReferences)

class TickWaitForLevelObjInteractions : public TickBase {
  Routine Tick() override {
    while (InteractionManager::IsAnyInteractionRunning(LevelObjType) && MustWait()) co_await EndOfFrame();
  }
  bool MustWait() const { return !IsForLastMove || GameRelevantDatas::Instance->MoveAmount == 0; }

 public:
  std::string LevelObjType;    // the group of their effects: "Lock", "Water"
  bool IsForLastMove = false;  // the next tap doesn't wait for them
};
DESCRIBE(TickWaitForLevelObjInteractions, LevelObjType, IsForLastMove)
