// What a won level has brought flies from the player's figure to its feature's button beside the road.
#pragma once
#include "app/flyins/InOutPrefs.h"
#include "app/flyins/InOutRules.h"

// None if the figure or the button can't be seen. Without a sprite it is the rule's own.
std::shared_ptr<InOutPrefs> FlightToRoad(Ref<Object> button, int count, InOutRule InOutRules::*rule,
                                         Sprite sprite = {});
