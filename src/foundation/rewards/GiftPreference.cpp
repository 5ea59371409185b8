/*
 * Marks a gift's slot as lasting for a time, by switching on its addon and passing it the minutes.
 */
#include "foundation/rewards/GiftPreference.h"

DESCRIBE(GiftPreference, giftType, amount, Timed, Count, SetUnlimitedCase)

void GiftPreference::SetUnlimitedCase(int minutes) {
  Timed->object->SetActive(true);
  Timed->SetDurationText(minutes);
}
