// Whatever this is on pops up when it is shown, after the panel below it has made room.
#include "engine/Tween.h"

class PopIn : public Component {
  void OnEnabled() override {
    atRest = object->LocalScale();
    object->SetLocalScale({0, 0});
    tween = Tween::Scale(object, atRest, 0.25f).Ease(Ease::OutBack).After(0.12f);
  }
  void OnDisabled() override {
    tween.Stop();
    object->SetLocalScale(atRest);
  }

  Vector2 atRest;
  Tween tween;
};
DESCRIBE(PopIn)
