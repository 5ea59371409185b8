/*
 * Sets picture and number together; a count of 0 or less leaves the text empty.
 */
#include "liveops/events/daily/view/NewDailyEventInOut.h"

DESCRIBE(NewDailyEventInOut, picture, CountText)

void NewDailyEventInOut::SetEventType(NewEventType type, int count) {
  picture->Sprite = NewDailyEventTypesPlaceHolder::IconOf(type);
  CountText->Text = count > 0 ? Format("+{0}", count) : "";
}
