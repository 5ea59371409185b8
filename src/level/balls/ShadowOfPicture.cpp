// Gives the shadow under something that isn't as round as a ball the shape of its picture.
#include "engine/Drawing.h"

class ShadowOfPicture : public Component {
 public:
  Ref<Picture> Caster;

 private:
  void OnLateUpdate() override {  // what takes hits changes its picture
    if (!Caster) return;
    Get<Picture>()->Sprite = Caster->Sprite;
    object->SetRotation(Caster->object->Rotation());
  }
};
DESCRIBE(ShadowOfPicture, Caster)
