/*
 * Splits minutes into hours and a rest and leaves out a part that is zero: 120 gives hours alone,
 * 45 minutes alone, 0 an empty text.
 */
#include "foundation/text/TimeLimitedAddon.h"

DESCRIBE(TimeLimitedAddon, text, SetDurationText, GetDurationText)

std::string TimeLimitedAddon::GetDurationText(int minutes) {
  std::string text;
  if (minutes >= 60) text = std::to_string(minutes / 60) + Texts::Get("h");
  if (int rest = minutes % 60; rest != 0) text += (text.empty() ? "" : " ") + std::to_string(rest) + Texts::Get("m");
  return text;
}
