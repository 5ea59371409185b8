// Sets a number of an object or of its components, found once by its path.
#pragma once
#include <string_view>

#include "engine/Function.h"
#include "engine/Object.h"

// "Lid/Rotation", "Position.x", "Shine/Picture.Color.a", seen from `object`. Fails if there is no such number. What it
// returns does nothing once the thing has gone.
Function<void(float)> SetterOf(Object& object, std::string_view path);
