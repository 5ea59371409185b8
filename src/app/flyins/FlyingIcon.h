// A picture that flies through the world in a bend, slowly at first. Who sends it takes each step.
#pragma once
#include "engine/Content.h"

class FlyingIcon {
 public:
  FlyingIcon(Template made, Sprite picture, Vector2 start);
  void SetOff(Vector2 from, Vector2 to, Curve::Key bend,
              float endSize);  // the bend: where it is at that part of the way
  bool IsUnderWay() const { return time < 1; }
  void Hurry(float by) { speed += by; }
  void Step();  // once a frame
  void Place();
  void Destroy() { icon->Destroy(); }

  float Size() const { return icon->LocalScale().x; }
  void SetSize(float size) { icon->SetLocalScale({size, size}); }
  void KeepSize(bool isKept) { isResized = !isKept; }

 protected:
  Ref<Object> icon;

 private:
  Curve x, y, size;
  float time = 0, speed = 0;
  bool isResized = true;
};
