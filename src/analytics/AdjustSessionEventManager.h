// Players who come back one, two and six days after their first session: the attribution service hears of each day
// once.
#pragma once
#include "engine/DateTime.h"
#include "engine/Ref.h"

class AdjustSessionEventManager : public Entity {
 public:
  static void CheckAdjustSessionEvent();  // the first call is the first session
  static TimeSpan SinceFirstSession();    // none as long as that isn't known
};
