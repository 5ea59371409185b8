// Whatever this is on pops up when it is shown.
#include "engine/Tween.h"

class PopIn : public Component {
  void OnEnabled() override {
    atRest = object->LocalScale();
    object->SetLocalScale(atRest * 0.6f);
    tween = Tween::Scale(object, atRest, 0.25f).Ease(Ease::OutBack);
  }
  void OnDisabled() override {
    tween.Stop();
    object->SetLocalScale(atRest);
  }

  Vector2 atRest;
  Tween tween;
};
DESCRIBE(PopIn)
