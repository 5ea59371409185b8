// Finds the place of every frame, and fits texts into theirs.
#pragma once
class Layout {
 public:
  void Fit();
};
