// References to things that can go away: objects, components and services.
#pragma once
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <typeinfo>

// A stretch of time that ends once and for ever, such as the life of an object.
struct Lifetime {
  std::uint32_t slot = 0, number = ~0u;  // over from the beginning

  static Lifetime Begin();
  static constexpr Lifetime Endless() { return {0, 0}; }
  void End();
  bool IsOver() const { return numbers[slot] != number; }
  friend bool operator==(Lifetime, Lifetime) = default;

  static const std::uint32_t* numbers;  // who has each slot now
};

// Whatever can be referred to and can hold connections to events.
class Entity {
 public:
  Entity();
  Entity(const Entity&) = delete;
  virtual ~Entity();

  int Id() const { return id; }  // below zero, never used twice

 private:
  friend class World;
  friend class EventBase;
  friend struct CoroutineSelf;
  template <class> friend class Ref;
  Lifetime life = Lifetime::Begin();
  Lifetime shown;        // the time since it was enabled, of a component
  Lifetime span = life;  // how long connections made now will last
  int id;
};

[[noreturn]] void ThrowGone(const std::type_info& type);

// Holds a T for as long as it lives, and nothing afterwards. This is how objects and components are kept, passed
// and returned everywhere. Using an empty one ends the routine or hook that tried, with a line in the log.
template <class T> class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* thing) : pointer(thing) {
    if (thing) life = EntityOf(thing)->life;
  }
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : pointer(other.Get()), life(other.life) {}

  T* Get() const { return life.IsOver() ? nullptr : pointer; }
  T* operator->() const {
    if (life.IsOver()) [[unlikely]]
      ThrowGone(typeid(T));
    return pointer;
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return !life.IsOver(); }
  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }

 private:
  template <class> friend class Ref;
  static const Entity* EntityOf(const T* thing) {
    if constexpr (std::is_base_of_v<Entity, T>) return thing;
    else return dynamic_cast<const Entity*>(thing);  // T is an interface
  }
  T* pointer = nullptr;
  Lifetime life;
};
