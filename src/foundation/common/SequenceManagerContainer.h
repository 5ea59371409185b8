// Chains of steps, known by a name. Nothing uses it today.
#pragma once
#include "engine/OrderedMap.h"
#include "engine/Service.h"

class SequenceManagerBase;

class SequenceManagerContainer : public Entity {
 public:
  static const Service<SequenceManagerContainer> Instance;

  bool AddNewEventManager(std::string tag, Ref<SequenceManagerBase> manager);  // false if the name is taken
  bool RemoveEventManager(std::string tag);
  Ref<SequenceManagerBase> Find(std::string tag) const;  // none: an empty one
  void DebugEventManagers() const;                       // lists them in the log
  void ClearEventManagers() { SequenceManagers.Clear(); }

 private:
  OrderedMap<std::string, Ref<SequenceManagerBase>> SequenceManagers;
};
