// Reads pictures while the player waits, one a frame: those of the next scene, so that its first frame needn't read
// them all, or those that an object shows later.
#include "engine/Component.h"
#include "engine/drawing/Atlas.h"
#include "engine/drawing/Device.h"

class PicturesAhead : public Component {
  void OnStart() override {
    if (Device::Now()) Run(PrepareAll());
  }
  Routine PrepareAll() {
    for (auto& picture : Pictures) {
      co_await NextFrame();
      Device::Now()->Prepare(picture.Data()->Texture());
    }
  }

 public:
  std::vector<Sprite> Pictures;  // one of each texture will do
};
DESCRIBE(PicturesAhead, Pictures)
