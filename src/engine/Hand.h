// The player's hand, for journeys, tests and whoever plays by themselves. What it does comes the way of real touches.
#pragma once
#include <span>
#include <string_view>

#include "engine/Math.h"

class Hand {
 public:
  static void Tap(Vector2 screen);   // down in the next frame, up in the one after
  static void Scroll(float pixels);  // by the wheel; upwards is more

  // Where to tap what journeys name: an object, or else one with just this text to read. Fails with what is in the way.
  static Vector2 PlaceOf(std::string_view nameOrText);
  static bool TryTap(std::string_view nameOrText);                        // whether there was such a thing to hit
  static bool TryTapAny(std::span<const std::string_view> namesOrTexts);  // the first of them that there is
};
