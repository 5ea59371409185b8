// What a player loses who leaves a level: a life, what the level has added to the daily event, and the crowns. Popups
// have a place for each, in this order: a picture with a label named Count below it.
#pragma once
#include "engine/Component.h"

struct DailyEventProgress {
  int TempProgress = 0;  // that this level has added; 0 also when there is no event or it is completed
  ::Sprite Sprite;
  bool isCounted = false;  // shown as a number, too
};

class LostItems {
 public:
  // The daily event answers, and takes back what this level has added.
  static inline Event<DailyEventProgress()> InDailyEvent;
  static inline Event<> ResetDailyEvent;

  // False if there is nothing to lose.
  static bool Show(const std::vector<Ref<Object>>& places, bool showsCounts);
};
