// The daily event: it counts what the player does in levels and pays for each step of its ladder. Which one runs, the
// server's plan says, by the network's clock; without a plan there is none. The player's record belongs to one event:
// whatever is asked here compares the two first, and begins anew when another event runs.
//
// Steps are passed and what they pay is owed in the frame that stores the won level. The map shows it later:
// PlayerData says how far the player is, TempLocalData how far the map has shown it.
#pragma once
#include "engine/Service.h"
#include "liveops/events/daily/DailyEventPlan.h"

struct DailyEventLocalData {
  int currentProgress = 0;      // within the step
  int currentStep = 0;          // as many as there are steps: all are passed
  bool hasPopupViewed = false;  // the player knows what this event asks for
};

class NewDailyEventController : public Entity {
 public:
  static inline Service<NewDailyEventController> Instance;
  static inline Event<> OnPlayerDataReset;  // another event has begun: nothing of the old one is to be seen any more

  // --- the event
  bool IsEventAvailable();         // one runs, and the player has come as far as its opening level
  bool IsCurrentEventCompleted();  // the player has passed all its steps
  bool ObjectCanOpen();  // the map has a bar for it: there are levels for it, and its last step hasn't been shown
  const NewEvent& CurrentEvent();  // without steps and of type blank if there is none
  TimeSpan RemainingTime();

  // --- how far the player is
  DailyEventLocalData PlayerData();
  DailyEventLocalData TempLocalData();  // what the map shows
  int Gain();                           // collected since the map has shown it, in this run of the game
  void ResetTempData();                 // it has shown everything
  void SetPopupViewed();

  // --- the running level
  int TempProgress();                                      // what it has added, and loses if it is lost
  bool TryIncreaseProgress(NewEventType type, int count);  // false if the event doesn't count this
  void SaveTempProgress();                                 // it is won
  void ResetTempProgress() { tempProgress = 0; }           // it is lost or left
  // Something that has happened in the level counted, there in the world: a "+1" can fly.
  static inline Event<void(NewEventType type, Vector2 position)> Counted;

  // --- for testers. What these pass is paid and shown like what levels do.
  void AddProgress(int count);
  void SetStep(int step);                // not back, and at most to the end
  void ResetData();                      // as if it had just begun
  void SetEventType(NewEventType type);  // it counts something else; only while the game runs

  // What passed steps pay, as Goods know it: Goods::Owed(NewDailyEventController::Gifts). The map's window gives it.
  static constexpr auto Gifts = "DailyEvent";

 private:
  void Compare();
  void ReadPlan();
  DailyEventLocalData Load() const;
  void Store() const;
  void StepUp();
  void Renew();

  DailyEventRemoteData plan;
  RunningEvent running;
  DailyEventLocalData player, shown;
  int tempProgress = 0, gain = 0;
  bool isPlanRead = false;
};
