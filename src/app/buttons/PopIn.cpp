// Whatever this is on pops up when it is shown, once the panel below it has made room.
#include "engine/Tween.h"

class PopIn : public Component {
  void OnEnabled() override {
    Vector2 atRest = object->LocalScale();
    object->SetLocalScale(atRest * 0.6f);
    Tween::Fade(object, 0, 0).Stop(true);
    tween = Sequence(object)
                .Wait(0.1f)
                .Append(Tween::Scale(object, atRest, 0.25f).Ease(Ease::OutBack))
                .Join(Tween::Fade(object, 1, 0.06f));
  }
  void OnDisabled() override { tween.Stop(true); }

  Tween tween;
};
DESCRIBE(PopIn)
