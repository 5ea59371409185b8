// Flights swing to one side on their way: what their curves have in common.
#pragma once
#include "engine/Math.h"

float AngleBetween(Vector2 a, Vector2 b);  // 0 to 180 degrees, as seen from the middle of the world

// The x of the middle of the way, to the left or right of the middle of the world by chance. The swing is a part of the
// distance.
float MiddleOfBentPath(Vector2 from, Vector2 to, Vector2 swing);

// Gives a key slopes so that the curve runs smoothly through it. Where it has neighbours on both sides, a weight above
// 0 leans towards the slope from the one before.
void Smooth(Curve& curve, std::size_t key, float weight);
