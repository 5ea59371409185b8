/*
 * Shows the hourglass opened, with a jump from 0.7 to 1.3 times its scale.
 */
#include "map/harvest/HarvestTimeIcon.h"

#include "engine/Tween.h"

DESCRIBE(HarvestTimeIcon, OpenSprite)

void HarvestTimeIcon::Open() {
  Get<Picture>()->Sprite = OpenSprite;
  Vector2 scale = object->LocalScale();
  object->SetLocalScale(scale * 0.7f);
  Tween::Scale(object, scale * 1.3f, 0.35f).Ease(Ease::OutBack);
}
