// Lets features have their turns on the map, one after another: its children, in their order. When a level is opened
// in the middle of it, the rest doesn't come.
#pragma once
#include "map/turns/MapTurn.h"

class MapTurns : public SceneSingleton<MapTurns> {
 public:
  void Begin(MapVisit visit);
  static bool IsMapSeen();  // nothing covers it since the player has come
  static bool IsQuiet();    // nor does anything lie or fly over it, and no finger is on it
  bool StopsLevels() const { return atWork && atWork->Stops != MapStop::Nothing; }  // their buttons wait

  // --- for the turn that is at work
  void GoOnWith(std::string name);  // the turns between don't come this time
  void End();                       // nor does any other

 private:
  void OnUpdate() override;
  void OnDisabled() override;
  Routine TakeTurns(MapVisit visit);
  Routine WaitForQuiet();
  Routine TakeOne(Ref<MapTurn> turn);  // whatever goes wrong in it ends only this
  void SetButtonsUsable(bool areUsable);

  Running round;
  int next = 0;  // of the children
  Ref<MapTurn> atWork;
  bool areButtonsUsable = true;
};
