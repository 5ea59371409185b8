/*
 * Keeps a register of running effects, by group and then by id, which waiting code asks whether it
 * may go on. Effects enter through IncreaseInteractionCheck and leave through
 * DecreaseInteractionCheck or, when their time is up, through the watch dog. TotalInteractionCount
 * must change with each entry and removal, because the question without a group reads only this
 * number. The static calls do nothing and answer false while there is no Instance. Interaction
 * ties such an entry to its own lifetime.
 */
#include "level/core/InteractionManager.h"

#include "engine/Time.h"
#include "level/core/Interaction.h"

DESCRIBE(InteractionManager::RunningEffect, name, secondsLeft, canBeBypassed)
DESCRIBE(InteractionManager, MaxWaitTimePerInteraction, TotalInteractionCount, StartWatchDog, StopWatchDog,
         InteractionsByObjects)

static std::string NameOf(Ref<Entity> object) {
  // Only a component has an object with a name; an Interaction is a plain Entity and gets the
  // general text.
  auto* component = dynamic_cast<Component*>(object.Get());
  return component ? component->object->Name : "an effect";
}

// --- an effect begins and ends
bool InteractionManager::IncreaseInteractionCheck(const std::string& group, Ref<Entity> object, bool canBeBypassed,
                                                  float waitTime) {
  return IncreaseInteractionCheck(group, object->Id(), object, canBeBypassed, waitTime);
}
bool InteractionManager::IncreaseInteractionCheck(const std::string& group, int uniqueId, Ref<Entity> object,
                                                  bool canBeBypassed, float waitTime) {
  if (!Instance) return false;
  // Creates the group on first use. Groups stay when they become empty, so the error about an
  // unknown group means that it has never had an effect.
  auto& effects = Instance->InteractionsByObjects[group];
  if (effects.Has(uniqueId)) {
    Log::Error(
        "InteractionsByObjects already contains ID : {0}. InteractionGroup : {1}. Called from object : {2}. Not "
        "Increasing...",
        uniqueId, group, NameOf(object));
    return false;
  }
  // 0 counts as no wait time too: both -1 and 0 give the default, 10 s unless it has been changed.
  float secondsLeft = waitTime > 0 ? waitTime : Instance->MaxWaitTimePerInteraction;
  // The name is copied now because the log may need it after the object has gone.
  effects[uniqueId] = {object, NameOf(object), secondsLeft, canBeBypassed};
  ++Instance->TotalInteractionCount;
  return true;
}

bool InteractionManager::DecreaseInteractionCheck(const std::string& group, Ref<Entity> object) {
  return DecreaseInteractionCheck(group, object->Id(), object);
}
bool InteractionManager::DecreaseInteractionCheck(const std::string& group, int uniqueId, Ref<Entity> object) {
  if (!Instance) return false;
  auto* effects = Instance->InteractionsByObjects.Find(group);
  if (!effects) {
    Log::Error("InteractionManager does not have a group named : {0}. Called from object : {1}. Not decreasing...",
               group, NameOf(object));
    return false;
  }
  auto* effect = effects->Find(uniqueId);
  if (!effect) {
    Log::Error(
        "InteractionsByObjects does not contains ID : {0}. InteractionGroup : {1}. Called from object : {2}. Not "
        "decreasing...",
        uniqueId, group, NameOf(object));
    return false;
  }
  // Callers may bring their own ids, so a matching id doesn't prove that the same object began the
  // effect. Another object must not end it.
  if (!(effect->object == object)) {
    Log::Error(
        "InteractionGroup : {0} with ID : {1} with object : {2} does not match called object : {3}. Not "
        "decreasing...",
        group, uniqueId, effect->name, NameOf(object));
    return false;
  }
  effects->Remove(uniqueId);
  --Instance->TotalInteractionCount;
  return true;
}

// --- questions
bool InteractionManager::IsAnyInteractionRunning() { return Instance && Instance->TotalInteractionCount > 0; }
bool InteractionManager::IsAnyInteractionRunning(const std::string& group) {
  // Find, unlike the brackets, doesn't create a group just because someone asks for it.
  auto* effects = Instance ? Instance->InteractionsByObjects.Find(group) : nullptr;
  return effects && !effects->IsEmpty();
}
bool InteractionManager::IsAnyInteractionRunning(const std::string& group, Ref<Entity> object) {
  auto* effects = Instance ? Instance->InteractionsByObjects.Find(group) : nullptr;
  return effects && effects->Has(object->Id());
}
bool InteractionManager::IsAnyInteractionRunning(const std::vector<std::string>& groups) {
  return std::ranges::any_of(groups, [](auto& group) { return IsAnyInteractionRunning(group); });
}

// Goes by the time left, not by the time waited: an effect with 6 of its 10 s left loses to a new
// one that has only 2 s. With an idle group the id is -1 and the answer false.
bool InteractionManager::GetLongestWaitedInteraction(const std::string& group, int& uniqueId) {
  uniqueId = -1;
  if (!IsAnyInteractionRunning(group)) return false;
  float least = std::numeric_limits<float>::max();
  for (auto& [id, effect] : Instance->InteractionsByObjects[group])
    if (effect.secondsLeft < least) {
      least = effect.secondsLeft;
      uniqueId = id;
    }
  return true;
}

// Ids are unique only within a group; if several groups have this one, the first in the map's
// order is named.
std::pair<bool, std::string> InteractionManager::CheckInteractionByID(int uniqueId) {
  if (Instance)
    for (auto& [name, effects] : Instance->InteractionsByObjects)
      if (effects.Has(uniqueId)) return {true, name};
  return {false, ""};
}

// --- time-outs
void InteractionManager::StartWatchDog() {
  // Two watch dogs would each take off the frame's time, and 10 s would be over after 5.
  StopWatchDog();
  WatchDogCor = Run(InteractionWatchDog());
}

Routine InteractionManager::InteractionWatchDog() {
  for (;; co_await EndOfFrame())
    for (auto& [name, effects] : InteractionsByObjects) DropTimedOut(name, effects);
}

void InteractionManager::DropTimedOut(const std::string& name, Group& effects) {
  for (auto& [id, effect] : effects) {
    effect.secondsLeft -= Time::Delta();
    if (effect.secondsLeft > 0) continue;
    Log::Error(
        "{0} has a timed out Interaction with ID : {1}, comes from object : {2}! Bypassing and removing it from "
        "timers...",
        name, id, effect.name);
    // An effect that can't be bypassed stays registered and keeps its group busy until its owner
    // ends it.
    if (effect.canBeBypassed && effects.Remove(id)) --TotalInteractionCount;
  }
}

Interaction::Interaction(std::string name, float waitTime) : group(std::move(name)) {
  // Uses the member, since name has been moved from.
  InteractionManager::IncreaseInteractionCheck(group, this, true, waitTime);
}
Interaction::~Interaction() {  // the level may have gone on without it
  // Asking first avoids the error that a decrease would log for an effect that has timed out.
  if (InteractionManager::IsAnyInteractionRunning(group, this))
    InteractionManager::DecreaseInteractionCheck(group, this);
}
