#include "level/balls/special/RocketRows.h"

#include "level/balls/special/RocketFly.h"

// How far aside of the middle each one flies. With an even number one of them has no partner on the other side.
float RocketRows::AsideOf(int number) const {
  int half = inRow / 2;
  bool isOdd = inRow % 2 == 1;
  return distance * (float(number) - float(half) * (isOdd ? 1 : 0.5f));
}

void RocketRows::Send(BoosterSearch search) const {
  Vector2 path{area.FlightSpeed * area.FlightTime, 0};
  float halfWidth = area.AffectedAreaSize + std::abs(AsideOf(0));
  for (float rotation : rotations) search.AlongPath(path.Turned(rotation), halfWidth);
  auto next = search.Next();
  for (float rotation : rotations)
    for (int i = 0; i < inRow; ++i) {
      auto flight = rocket.Create<RocketFly>(search.From() + Vector2{0, AsideOf(i)}.Turned(rotation));
      flight->object->SetRotation(rotation);
      flight->SetOrigin(kind.MainType, kind.SubType, nullptr);
      flight->TriggerOnly(next);
      flight->Area = area;
      flight->StartFlight(std::make_shared<std::vector<int>>());
    }
}
