// How a collectible event looks. It is no part of the game but delivered, under the name that the event's record has
// for it, and names templates and texts of the game.
#pragma once
#include "engine/Text.h"

struct EventContent {
  Template Popup_Event, Event_Map_Button;
  Sprite Collected;            // what counts
  TextKey Title, Description;  // the second with a place for how many
};
