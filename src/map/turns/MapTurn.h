// What one feature does when the player has come to the map. A turn is a class derived from this, in the room of its
// feature, and a line in content/map/Turns.json, which has them all in their order. One that fails ends alone.
#pragma once
#include "engine/Component.h"

// What brings the player.
enum class MapVisit {
  Start,       // nothing was won since the last visit: the game has begun, or a page was turned
  NewLevel,    // the newest level was won, maybe in an earlier run of the game
  MiniGame,    // one was won
  OtherLevel,  // an old level was played again, or the newest one wasn't won
};

// What can't be pressed while a turn is at work.
enum class MapStop { Nothing, Levels, AllButtons };

class MapTurn : public Component {
 public:
  std::vector<MapVisit> Visits{MapVisit::Start, MapVisit::NewLevel, MapVisit::MiniGame};  // those that it comes at
  bool BeginsInQuiet = true;        // the player sees the map, and nothing lies or flies over it
  MapStop Stops = MapStop::Levels;  // but never the buttons of a window

  virtual Routine Take() = 0;  // the next turn begins when this is over
};
