/*
 * Keeps managers under tags in one shared registry. Adding and removing answer with false and an
 * error in the log when refused, while a failed lookup is silent.
 */
#include "foundation/common/SequenceManagerContainer.h"

#include "foundation/common/SequenceManagerBase.h"

const Service<SequenceManagerContainer> SequenceManagerContainer::Instance([] {
  return std::make_unique<SequenceManagerContainer>();
});

bool SequenceManagerContainer::AddNewEventManager(std::string tag, Ref<SequenceManagerBase> manager) {
  // A taken tag keeps its manager; to replace it, remove the tag first.
  if (SequenceManagers.Has(tag)) {
    Log::Error("{0} type is already in SequenceManagers! Aborting adding...", tag);
    return false;
  }
  SequenceManagers[tag] = manager;
  return true;
}
bool SequenceManagerContainer::RemoveEventManager(std::string tag) {
  if (SequenceManagers.Remove(tag)) return true;
  Log::Error("{0} type is not present in SequenceManagers! Aborting removing...", tag);
  return false;
}
Ref<SequenceManagerBase> SequenceManagerContainer::Find(std::string tag) const {
  auto* manager = SequenceManagers.Find(tag);
  // An unknown tag and one stored with an empty reference look the same to the caller.
  return manager ? *manager : nullptr;
}
void SequenceManagerContainer::DebugEventManagers() const {
  std::string all = "SequenceManager Info : \n";
  // An entry may hold an empty reference, so the manager is tested before its object's name is
  // read.
  for (auto& [tag, manager] : SequenceManagers)
    all +=
        Format("SequenceManager type : {0}, SequenceManager : {1} \n", tag, manager ? manager->object->Name : "none");
  Log::Info("{0}", all);
}
