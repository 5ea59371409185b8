/*
 * Turns a record's moment into its stored text before writing, and back after reading.
 */
#include "foundation/time/TimestampedData.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "foundation/time/DateTimeSerializer.h"

DESCRIBE(TimestampedData, timestamp, BeforeWriting, AfterReading)

void TimestampedData::BeforeWriting() { timestamp = DateTimeSerializer::DateAndTime::ToString(time); }
void TimestampedData::AfterReading() {
  // A text that can't be read is logged and replaced here, so the failure doesn't reach whoever
  // reads the record.
  try {
    time = DateTimeSerializer::DateAndTime::ParseDateTimeUtc(timestamp);
  } catch (const std::exception& e) {
    Log::Error("Caught: Failed to parse timestamp: {0}\n{1}", timestamp, e.what());
    time = DateTime();
  }
}
