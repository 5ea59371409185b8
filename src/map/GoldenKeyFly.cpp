// Lets a golden key, which stands for a free play, fly from one place to another.
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "foundation/rewards/GiftTypeExtensions.h"

class GoldenKeyFly : public Component {
 public:
  void PlayInOut(Ref<Object> start, Ref<Object> end) {
    auto& flights = *InOutManager::Instance;
    flights
        .CreateInOut(1, flights.PlaceOf(start), flights.PlaceOf(end), flights.goldenKeyFlyToMenuPlay,
                     ToIcon(GiftType::FreePlay))
        ->Play();
  }
};
DESCRIBE(GoldenKeyFly, PlayInOut)
