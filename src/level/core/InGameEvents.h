// Happenings of a level that events may count, under the names of their types, such as "Rocket" or "ballColorRed". They
// listen here, and know themselves when they count.
#pragma once
#include <optional>
#include <string>

#include "engine/Event.h"
#include "engine/Math.h"

class BallBase;

struct InGameEvents {
  static inline Event<void(std::string type, Vector2 position)> Happened;
  // What a ball that comes counts as, where it isn't as in today's levels. An empty name: it doesn't count.
  static inline Event<std::optional<std::string>(const BallBase&)> NameOfNew;
  // A ball has come into the field, or has been destroyed there: its main and sub type.
  static inline Event<void(std::string mainType, std::string subType, Vector2 position)> BallCreated, BallDestroyed;
  // In the frame that stores the win: what has happened so far is the player's, and what the bonus adds at once.
  static inline Event<> LevelWon;
};
