// What daily events can count. Plans name these types, and so do happenings in levels.
#pragma once
#include "engine/Content.h"

enum class NewEventType {
  blank,  // nothing: there is no event
  Rocket,
  Bomb,   // cross rockets
  Disco,  // double bombs
  DiscoDisco,
  remainingMoves,  // of won levels
  firstTry,        // levels won for the first time, after however many losses
  threeStars,
  ballColorBlue,
  ballColorGreen,
  ballColorPink,
  ballColorPurple,
  ballColorRed,
  ballColorYellow,
};

class NewDailyEventTypesPlaceHolder {
 public:
  static NewEventType TypeOf(std::string_view name);  // blank if none is called that
  static bool IsTypeBooster(NewEventType type);       // balls that the player makes
  static bool IsTypeColorBall(NewEventType type);
  static Sprite IconOf(NewEventType type);  // by content/liveops/events/daily/Icons.json
};
