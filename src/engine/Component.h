// Components: what objects can do. Every feature's classes derive from this one or from its SceneSingleton.
#pragma once
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Event.h"
#include "engine/Forward.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Routine.h"
#include "engine/Sound.h"
#include "engine/Time.h"

class Component : public Entity {
 public:
  const Ref<Object> object;  // the one it is on

  template <class T> Ref<T> Get() const { return object->Get<T>(); }  // another component of the same object

  Running Run(Routine&& routine);
  Running Run(Routine& kept);  // goes on where it stood
  void StopRoutines();

  bool IsEnabled() const { return isEnabled; }  // its own switch
  void SetEnabled(bool enabled);
  bool IsLive() const { return isLive; }  // switched on, on an active object, and told so

 protected:
  Component();

  // The engine calls these, in this order. Awake and enabled have run when creating an object returns; what its
  // creator sets then is there in OnStart. All components of a scene or template are awake before any is enabled.
  virtual void OnAwake() {}    // once, when first shown
  virtual void OnEnabled() {}  // each time it becomes active, also through a parent
  virtual void OnStart() {}    // once, before its first step or update
  virtual void OnFixedStep();  // before each physics step
  virtual void OnUpdate();     // each frame
  virtual void OnLateUpdate();
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}

  // Told after the physics step, when all partners are still there.
  virtual void OnContactBegin(const Contact&) {}
  virtual void OnContactEnd(const Contact&) {}
  virtual void OnOverlapBegin(Ref<Collider>) {}  // an area and any other collider
  virtual void OnOverlapStay(Ref<Collider>);
  virtual void OnOverlapEnd(Ref<Collider>) {}

  virtual void OnPause(bool /*isPaused*/) {}
  virtual void OnFocus(bool /*hasFocus*/) {}
  virtual void OnQuit() {}  // before anything is torn down

 private:
  friend class World;
  friend class Object;
  friend class Builder;
  friend class PhysicsWorld;
  friend class RoutineRunner;
  friend class Painter;
  friend class Layout;
  friend class TouchSearch;
  virtual bool TakePlace() { return true; }           // a singleton's place
  virtual class Drawn* AsDrawn() { return nullptr; }  // the engine's own kinds
  virtual class Frame* AsFrame() { return nullptr; }
  virtual class Touchable* AsTouchable() { return nullptr; }
  bool isEnabled = true, isAwake = false, isLive = false, isStarted = false;

  // The empty hooks above take themselves off `wants` when they are called: nobody calls them again.
  enum Hook : std::uint8_t { FixedStep = 1, Update = 2, LateUpdate = 4, OverlapStay = 8 };
  std::uint8_t wants = FixedStep | Update | LateUpdate | OverlapStay;
  std::uint8_t listed = 0;  // in the world's lists of whom to call
  int routines = 0;         // running on it
};

// The one T of its scene: the first that wakes is T::Instance, a later one removes itself unawakened.
template <class T, class Base = Component> class SceneSingleton : public Base {
 public:
  static inline Ref<T> Instance;

 private:
  bool TakePlace() final {
    if (Instance) return false;
    Instance = static_cast<T*>(this);
    return true;
  }
};

void KeepAcrossScenes(Component& component);  // with its object

// The same, but its object outlives every scene, and a later one's whole object goes.
template <class T, class Base = Component> class LastingSingleton : public Base {
 public:
  static inline Ref<T> Instance;

 private:
  bool TakePlace() final {
    if (Instance) {
      this->object->Destroy();
      return false;
    }
    Instance = static_cast<T*>(this);
    KeepAcrossScenes(*this);
    return true;
  }
};
