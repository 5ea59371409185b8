/*
 * Starts a flight by the rule that the member pointer picks from InOutManager; without a figure or
 * an active button the result is an empty pointer.
 */
#include "map/RoadFlight.h"

#include "app/flyins/InOutManager.h"
#include "map/PlayerIconMove.h"

std::shared_ptr<InOutPrefs> FlightToRoad(Ref<Object> button, int count, InOutRule InOutRules::*rule, Sprite sprite) {
  auto figure = PlayerIconMove::Instance;
  if (!figure || !button || !button->IsActiveInTree()) return {};
  auto& flights = *InOutManager::Instance;
  return flights.CreateInOut(count, flights.PlaceOf(figure->GetPlayerIconVisualObject()), flights.PlaceOf(button),
                             flights.*rule, sprite);
}
