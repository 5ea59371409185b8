/*
 * Builds the parameters of an event, sends them if the analytics service is ready and writes them
 * to the log. The default parameters say where the player is, and callers in other files add their
 * own to them.
 */
#include "analytics/EventManager.h"

#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "platform/analytics/Analytics.h"

bool EventManager::IsReady() {
  auto services = FireEventAndRemoteManager::Instance;
  return services && services->firebaseInitialized;
}

void EventManager::SendEvent(const std::string& eventName, const Texts& texts, const Integers& integers,
                             const Reals& reals) {
  Analytics::Parameters parameters;
  std::string lines = eventName + ": \n";
  auto add = [&](auto& all) {
    for (auto& [name, value] : all) {
      parameters.emplace_back(name, value);
      lines += Format("{0}: {1}\n", name, value);
    }
  };
  add(texts);
  add(reals);
  add(integers);
  // An event that comes too early is not kept for later, only logged. The log text is built in the
  // same pass as the parameters, since those are moved away here.
  if (IsReady()) Analytics::Instance->Send(eventName, std::move(parameters));
  Log::Info("<color=orange>AnalyticsEventLog - {0}</color>", lines);
}

// --- where the player is
int EventManager::CurrentLevel() { return StaticPlayerPref::ChampionLevelOrCurrentLevel(); }
int EventManager::IsChampionParameter() { return SceneManagement::IsInChampionLevel() ? 1001 : 0; }

EventManager::Integers EventManager::DefaultParametersIntStringCopy(const Integers& more) {
  Integers all{{"level", CurrentLevel()},
               {"LastOpenedLevel", StaticPlayerPref::LastOpenedLevel()},
               {"RevisionNumber", StaticPlayerPref::OpenLevelRevisionNumber()},
               {ParameterLevelName, IsChampionParameter()}};
  // Appended, not merged: a name that is already among the defaults would appear twice.
  all.insert(all.end(), more.begin(), more.end());
  return all;
}
