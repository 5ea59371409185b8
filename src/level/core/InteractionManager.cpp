#include "level/core/InteractionManager.h"

#include "level/core/Interaction.h"

DESCRIBE(InteractionManager, running)

bool InteractionManager::IsAnyInteractionRunning(const std::string& group) {
  auto* count = Instance ? Instance->running.Find(group) : nullptr;
  return count && *count > 0;
}

Interaction::Interaction(std::string name) : group(std::move(name)) {
  if (auto manager = InteractionManager::Instance) ++manager->running[group];
}
Interaction::~Interaction() {
  if (auto manager = InteractionManager::Instance) --manager->running[group];
}
