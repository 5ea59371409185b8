// The badge of a gift that lasts for a time, such as lives without limit: "1h 30m".
#pragma once
#include "engine/Text.h"

class TimeLimitedAddon : public Component {
 public:
  static std::string GetDurationText(int minutes);
  void SetDurationText(int minutes) { text->Text = GetDurationText(minutes); }

 private:
  Ref<Label> text;
};
