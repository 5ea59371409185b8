#include "level/balls/special/RocketRows.h"

#include "level/balls/special/RocketFly.h"

// How far aside of the middle each one flies. With an even number one of them has no partner on the other side.
float RocketRows::AsideOf(int number) const {
  int half = inRow / 2;
  bool isOdd = inRow % 2 == 1;
  return distance * (float(number) - float(half) * (isOdd ? 1 : 0.5f));
}

Vector2 RocketRows::StartOf(int number) const {
  float aside = AsideOf(number);
  return {std::sqrt(std::max(0.0f, start * start - aside * aside)), aside};
}

void RocketRows::Send(BoosterSearch search) const {
  Vector2 path{area.FlightSpeed * area.FlightTime, 0};
  for (float rotation : rotations)
    for (int i = 0; i < inRow; ++i)
      search.AlongPath(path.Turned(rotation), area.AffectedAreaSize, StartOf(i).Turned(rotation));
  auto next = search.Next();
  for (float rotation : rotations)
    for (int i = 0; i < inRow; ++i) {
      Vector2 place = search.From() + StartOf(i).Turned(rotation);
      if (start > 0 && !search.IsInSight(place)) continue;  // none leaps over a wall
      auto flight = rocket.Create<RocketFly>(place);
      flight->object->SetRotation(rotation);
      flight->SetOrigin(kind.MainType, kind.SubType, nullptr);
      flight->TriggerOnly(next);
      flight->Area = area;
      flight->StartFlight(std::make_shared<std::vector<int>>());
    }
}
