/*
 * Makes entries of earned stars and checks their amount, both in the constructor with arguments
 * and in AfterReading, so that 0 or 4 stars throw from either.
 */
#include "online/tournament/EarnedStars.h"

#include <stdexcept>

#include "engine/Log.h"
#include "foundation/time/DateTimeSerializer.h"

DESCRIBE(EarnedStars, timestamp, amount, AfterReading)
DESCRIBE(EarnedStarsQueue, serializedData, BeforeWriting, AfterReading)

EarnedStars::EarnedStars(DateTime utc, int amount)
    : timestamp(DateTimeSerializer::Timestamp::ToUnixTimeSeconds(utc)), amount(amount) {
  ValidateAmount();
}
void EarnedStars::ValidateAmount() const {
  if (amount < 1 || amount > 3) throw std::out_of_range(Format("Cannot earn {0} stars.", amount));
}
