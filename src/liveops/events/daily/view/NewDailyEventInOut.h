// What the daily event has counted flies: "+7" beside the picture of what counts.
#pragma once
#include "engine/View.h"
#include "liveops/events/daily/NewEventType.h"

class NewDailyEventInOut : public Component {
 public:
  void SetEventType(NewEventType type, int count);  // without a number if there is nothing to count

 private:
  Ref<Picture> picture;
  Ref<Label> CountText;
};
