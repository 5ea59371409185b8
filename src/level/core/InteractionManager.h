// The effects that run in the level, by groups. Steps and other effects wait until a group is idle. An effect that
// never reports its end is dropped after its time-out, so that play goes on.
//
// Most effects are registered by an Interaction that lives as long as they do.
#pragma once
#include "engine/Component.h"

class InteractionManager : public SceneSingleton<InteractionManager> {
 public:
  // --- an effect begins and ends. False, with an error in the log, if it was there already or isn't there. Without a
  // wait time it has MaxWaitTimePerInteraction seconds. It is known by its object's id, unless it brings one.
  static bool IncreaseInteractionCheck(const std::string& group, Ref<Entity> object, bool canBeBypassed = true,
                                       float waitTime = -1);
  static bool IncreaseInteractionCheck(const std::string& group, int uniqueId, Ref<Entity> object,
                                       bool canBeBypassed = true, float waitTime = -1);
  static bool DecreaseInteractionCheck(const std::string& group, Ref<Entity> object);
  static bool DecreaseInteractionCheck(const std::string& group, int uniqueId, Ref<Entity> object);

  // --- questions
  static bool IsAnyInteractionRunning();
  static bool IsAnyInteractionRunning(const std::string& group);
  static bool IsAnyInteractionRunning(const std::string& group, Ref<Entity> object);
  static bool IsAnyInteractionRunning(const std::vector<std::string>& groups);
  static bool GetLongestWaitedInteraction(const std::string& group, int& uniqueId);  // the next to time out
  static std::pair<bool, std::string> CheckInteractionByID(int uniqueId);            // and the group that has it

  void StartWatchDog();
  void StopWatchDog() { WatchDogCor.Stop(); }

  float MaxWaitTimePerInteraction = 10;
  int TotalInteractionCount = 0;

 private:
  struct RunningEffect {
    Ref<Entity> object;
    std::string name;  // for the log, when the object has gone
    float secondsLeft = 0;
    bool canBeBypassed = true;
  };
  using Group = OrderedMap<int, RunningEffect>;  // by their ids

  void OnStart() override { StartWatchDog(); }
  Routine InteractionWatchDog();
  void DropTimedOut(const std::string& name, Group& group);

  OrderedMap<std::string, Group> InteractionsByObjects;
  Running WatchDogCor;
};
