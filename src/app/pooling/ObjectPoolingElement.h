// What is on every copy of a pooled effect. Whoever has borrowed one may move it, turn it and hang it elsewhere; it is
// given back by hiding it.
#pragma once
#include "engine/Drawing.h"

class ObjectPoolingElementBase : public Component {
 public:
  virtual void StartAction(Vector2 position);
  virtual void StartAction() { isActive = true; }
  virtual void StopAction() { isActive = false; }
  bool GetIsActive() const { return isActive; }  // started, and not stopped yet

  // For copies that were turned or shrunk but hang where they always did; others come home as they were made.
  void ResetRotation() { object->SetRotation(StartRotation); }
  void ResetScale() { object->SetLocalScale(StartScale); }

  void SetPoolingParent(Ref<Object> parent) { PoolingParent = parent; }
  void RepositionToParent();
  void UnlinkParent() { object->SetParent({}); }
  void UnlinkParentAndDisable();

 protected:
  void OnAwake() override;
  void OnDisabled() override;

  float StartRotation = 0;
  Vector2 StartScale{1, 1};
  Ref<Object> PoolingParent;  // its place among the idle ones
  bool isActive = false;
};

class ObjectPoolingElementParticle : public ObjectPoolingElementBase {
 public:
  void StartAction(Vector2 position) override;
  void StartAction() override;
  void StopAction() override;

  bool playOnStart = false, stopOnDisable = false;
  bool hidesWhenOver = false;  // and so gives itself back
  std::vector<Ref<Particles>> ParticleSystems;

 private:
  void OnUpdate() override;
  void Play();
  std::vector<Ref<Particles>> Present();
};

struct ObjectPoolingElement {  // a loan; empty if there is no such effect
  Ref<ObjectPoolingElementBase> ObjectPoolingScript;
  Ref<Object> GObject;
  bool isNull() const { return !GObject; }
};
