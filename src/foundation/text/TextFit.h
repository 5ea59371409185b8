// Labels that are given the size that fits once, and keep it whatever they show later.
#pragma once
#include "engine/Text.h"

void ResizeText(Label& label);                              // to what fits its frame now, at most its MaxSize
void SetTextAndResizeOnce(Label& label, std::string text);  // resizes only one whose AutoSize is on

// Does so when it starts. A short text gets the size of one that is targetMinLength letters long, so that numbers which
// will grow don't begin too large. Nothing uses it today.
class AutoSizeTextOnce : public Component {
 public:
  int targetMinLength = 0;

 private:
  void OnStart() override;
};
