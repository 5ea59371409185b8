// The base of records that carry a moment in UTC. They store it as "05/03/2024 09:07:03".
#pragma once
#include "engine/DateTime.h"

struct TimestampedData {
  DateTime time;  // the first moment of the year 1 if what was stored is no date and time

  std::string timestamp;  // as it is stored
  void BeforeWriting();
  void AfterReading();
};
