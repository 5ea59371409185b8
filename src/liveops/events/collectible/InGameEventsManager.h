// Collectible events: for some days, chosen balls and happenings in levels count, and every milestone pays. The server
// names them in "EventCount", "Event1", "Event2" and so on; what is collected is kept in a file.
#pragma once
#include "engine/Component.h"
#include "engine/Task.h"
#include "liveops/events/collectible/EventData.h"

class InGameEventsManager : public LastingSingleton<InGameEventsManager> {
 public:
  OrderedMap<std::string, EventData> Events;  // those that aren't over, by their keys

  // Counts it in every event that runs, with a "+1" where it was if it is a ball.
  void CheckAndAddEventCollectibles(const CollectiblesData& happening, Sprite picture, Vector2 position);
  // Pays reached milestones, on the map: each event in its window, one without content at once.
  Routine CheckForCompletedCollectibles();
  void OpenEventPanel(const std::string& key);

  bool SaveEventStates();  // false if it can't be written
  void LoadEventStates();
  void LoadEventsFromFirebase();                                      // takes up events that are new
  void Begin(const std::string& key, const EventRemoteData& record);  // one of them, unless it is over
  void CheckEvents();                                                 // drops those that are over, and takes up others

 private:
  void OnAwake() override;
  void OnStart() override;
  void OnLateUpdate() override;
  void TakeUp(const std::string& key);
  void Drop(const std::string& key);
  void DropFinished();
  Task<> DownloadContent(std::string key, std::string address);
  void SetEventGameObjects(const std::string& key, const std::string& address);
  std::string Owe(const EventData& event);
  void SettleOwed();
  void UpdateConceptLevel();

  Ref<Object> Popups, MapIconsTransform;  // where windows and buttons of events belong
  Template InGamePlusOnePrefab;
  std::vector<int> ConceptLevelChanges;  // the levels from which on rewards are others
  int CurrentConceptLevel = 0;
  bool hasCounted = false;  // since it was last saved
};
