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
  static Ref<ObjectPoolingElementParticle> AddTo(const Ref<Object>& effect);  // which then hides when it is over

  void StartAction(Vector2 position) override;
  void StartAction() override;
  void StopAction() override;

  bool playOnStart = false, stopOnDisable = false;
  bool hidesWhenOver = false;  // or its scene is; and so gives itself back
  std::vector<Ref<Particles>> ParticleSystems;

 private:
  void OnEnabled() override;
  void OnUpdate() override;
  void Play();
  std::vector<Ref<Particles>> Present();

  Ref<Object> scene;  // that it is seen in
};

struct ObjectPoolingElement {  // a loan; empty if there is no such effect
  Ref<ObjectPoolingElementBase> ObjectPoolingScript;
  Ref<Object> GObject;
  bool isNull() const { return !GObject; }
};
