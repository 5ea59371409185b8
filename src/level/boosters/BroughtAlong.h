// Marks a special ball that the player has brought along into the level.
#pragma once
#include "engine/Component.h"

class BroughtAlong : public Component {};
