// The store beside the map: its shelves come and go with the page, and begin at the top.
#include "engine/Interface.h"
#include "foundation/common/TweenSequence.h"
#include "map/ScrollMenu.h"

class StoreStand : public Component {
 public:
  Ref<TweenSequence> Movement;  // 0 when the player turns to it, 1 when they leave
  Ref<ScrollView> View;

 private:
  void OnAwake() override {
    ScrollMenu::Turned.Add(this, [this](int before, int now) {
      if (before == now) return;
      if (now == StorePage) Movement->StartSequence(0);
      if (before == StorePage) Movement->StartSequence(1);
    });
  }
  void OnEnabled() override { View->SetPosition({0, 1}); }
};
DESCRIBE(StoreStand, Movement, View)
