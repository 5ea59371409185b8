// Components that turn their object, or keep it from turning.
#pragma once
#include "engine/Component.h"

class Rotator : public Component {  // clockwise
 public:
  float speed = 60;  // degrees per second of game time

 private:
  void OnUpdate() override { object->SetRotation(object->Rotation() - speed * Time::Delta()); }
};

class RotateObject : public Component {  // by ten degrees each frame, however long that is; nothing uses it today
  void OnUpdate() override { object->SetLocalRotation(object->LocalRotation() + 10); }
};

class FixedRotation : public Component {  // upright, whatever the objects above it do
  void OnUpdate() override { object->SetRotation(0); }
};
