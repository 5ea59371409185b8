// A simpler flight: copies of a template go to the map's current level button, or, where the template is a particle
// effect, coins stream out of it.
//
//   auto data = std::make_shared<InOutManager::InOutData>();
//   data->Amount = 3;
//   data->SetGiftType(GiftType::Rocket);
//   data->PlayObjectInOut();
#pragma once
#include "app/flyins/InOutManager.h"

struct InOutManager::InOutData : std::enable_shared_from_this<InOutData> {
  ::Template Template;
  Vector2 StartPosition;
  Function<void()> Callback;  // for each that lands; once for a stream, and if there is nothing to fly
  int InitialAmount = 0;      // what the counter shows before
  int Amount = 0;
  float Duration = 1;  // of an object's flight; all set off within this time
  float Delay = 0;     // before the first object
  std::string Sender;  // where it comes from

  int FinalAmount() const { return InitialAmount + Amount; }
  float Interval() const { return Duration / Amount; }
  void SetGiftType(GiftType kind);  // its item, and what is stored of it

  void PlayInOut() { Instance->Move(shared_from_this()); }
  void PlayObjectInOut() { Instance->MoveObjects(shared_from_this()); }
};
