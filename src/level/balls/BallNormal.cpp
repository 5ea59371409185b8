#include "level/balls/BallNormal.h"

#include "engine/Tween.h"
#include "engine/View.h"
#include "level/core/OnActionBase.h"

DESCRIBE(BallNormal)

static std::string LowerCase(std::string text) {
  for (auto& c : text) c = char(std::tolower(c));
  return text;
}

class OnTypeChangeNormalBall : public OnActionBase {
 public:
  bool OnAction(const BallActionData&) override {
    BallPicture->Sprite = Sprite("ball_" + LowerCase(AttachedBall()->SubType));
    return true;
  }
  Ref<Picture> BallPicture;
};
DESCRIBE(OnTypeChangeNormalBall, BallPicture)

// Swells and is gone, in drops of its colour.
class OnExplodeNormalBall : public OnActionBase {
 public:
  bool OnAction(const BallActionData&) override {
    AttachedBall()->isDestroyed = true;
    Get<Body>()->IsSimulated = false;
    auto drops = Drops.Create<Particles>(object->Position(), object->Parent());
    drops->Sprites = {Sprite("fx_drop_" + LowerCase(AttachedBall()->SubType))};
    Run(Pop());
    return true;
  }

 private:
  Routine Pop() {
    Tween::Fade(Look, 0, 0.12f);
    co_await Tween::Scale(Look, {1.2f, 1.2f}, 0.12f).Ease(Ease::OutQuad);
    AttachedBall()->Destroy();
  }

 public:
  Ref<Object> Look;
  Template Drops;
};
DESCRIBE(OnExplodeNormalBall, Look, Drops)
