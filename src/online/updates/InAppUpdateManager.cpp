/*
 * Asks the store at the start and keeps the answer for whoever offers the update; OpenUpdate then
 * brings one of the same kind.
 */
#include "online/updates/InAppUpdateManager.h"

DESCRIBE(InAppUpdateManager, updateAvailable, immediateAppUpdate, OpenUpdate)

Task<> InAppUpdateManager::Ask() {
  try {
    // If this throws, updateAvailable stays as it was.
    updateAvailable = co_await AppUpdates::Instance->IsThereOne(Kind());
    Log::Info("Update operation: {0}", true);
  } catch (const std::exception& error) {
    Log::Warning("Update operation: {0}", error.what());
  }
}
Task<> InAppUpdateManager::OpenUpdate() {
  try {
    co_await AppUpdates::Instance->Bring(Kind());
  } catch (const std::exception& error) {
    Log::Warning("Update operation: {0}", error.what());
  }
}
