// Objects: the tree of things in the scenes. Everything an object does is done by its components.
#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"
#include "engine/Ref.h"

class Component;
struct TypeData;
template <class T> struct TypeOf;

// One of the named layers: what an object collides with, which cameras show it, which questions to physics find it.
class Layer {
 public:
  Layer() = default;
  Layer(std::string_view name) : number(Layers::Number(name)) {}
  Layer(const char* name) : Layer(std::string_view(name)) {}
  static Layer FromText(std::string_view name) { return name; }
  std::string ToText() const;
  bool IsMissing() const;  // not in the settings
  int Number() const { return number; }
  friend bool operator==(Layer, Layer) = default;

 private:
  int number = 0;  // "Default"
};

class Object final : public Entity {
 public:
  // Without a parent it becomes part of the active scene.
  static Ref<Object> Create(std::string name, Ref<Object> parent = {});

  std::string Name, Tag;
  ::Layer Layer;

  // --- place; world unless it says local
  Vector2 Position() const { return Place().position; }
  float Rotation() const { return Place().rotation; }
  Vector2 Scale() const { return Place().scale; }
  Vector2 LocalPosition() const { return position; }
  float LocalRotation() const { return rotation; }
  Vector2 LocalScale() const { return scale; }
  void SetPosition(Vector2 position);
  void SetRotation(float degrees);
  void SetPlace(Vector2 position, float degrees);
  void SetLocalPosition(Vector2 position);
  void SetLocalRotation(float degrees);
  void SetLocalScale(Vector2 scale);
  Vector2 ToWorld(Vector2 local) const;
  Vector2 ToLocal(Vector2 world) const;

  // --- tree
  Ref<Object> Parent() const { return parent; }
  void SetParent(Ref<Object> parent, bool keepPlaceInWorld = true);  // none: the active scene
  bool IsBelow(Ref<Object> other) const;                             // itself too
  int Index() const;                                                 // among its parent's children
  void SetIndex(int index);
  int ChildCount() const { return int(children.size()); }
  Ref<Object> Child(int index) const;              // below zero: from the end
  Ref<Object> Child(std::string_view path) const;  // "Metal/Shine"
  std::vector<Ref<Object>> Children() const;

  // --- activity
  bool IsActive() const { return isActive; }              // its own switch
  bool IsActiveInTree() const { return isActiveInTree; }  // and that of all above it
  void SetActive(bool active);

  // Disabled and gone at the end of the frame; code after the call still runs.
  void Destroy(float afterSeconds = 0);
  void DestroyNow();
  void Destroy(Ref<Component> component);

  // --- components, by class, base class or interface
  template <class T> Ref<T> Add() { return static_cast<T*>(AddComponent(TypeOf<T>::Get())); }
  template <class T> Ref<T> Get() const { return First<T>(Here); }
  template <class T> Ref<T> GetInParents() const { return First<T>(Up); }     // itself first
  template <class T> Ref<T> GetInChildren() const { return First<T>(Down); }  // itself first, hidden ones too
  template <class T> std::vector<Ref<T>> GetAll() const { return All<T>(Here); }
  template <class T> std::vector<Ref<T>> GetAllInChildren() const { return All<T>(Down); }

  // --- for the engine's own parts
  struct InWorld {
    Vector2 position;
    float rotation = 0;
    Vector2 scale{1, 1};
    std::uint32_t version = 0;  // another one whenever the object has moved, turned or changed size
  };
  static inline std::uint32_t moves = 0;  // of all objects so far
  bool IsLeaving() const;                 // it or something above it is being destroyed
  const InWorld& Place() const {
    if (!isPlaceKnown) FindPlace();
    return place;
  }
  std::span<Object* const> RawChildren() const { return children; }
  std::span<Component* const> RawComponents() const { return components; }

 private:
  friend class World;
  friend class Component;
  friend class Scenes;
  friend class Builder;
  enum Where { Here, Up, Down };
  Object() = default;
  ~Object() override;
  Component* AddComponent(const TypeData& type);
  void FindPlace() const;
  void Moved();
  using Visit = bool (*)(void* kept, void* found);  // false ends the search
  void Search(Where where, const std::type_info& wanted, Visit visit, void* kept) const;

  template <class T> Ref<T> First(Where where) const {
    T* result = nullptr;
    auto keep = [](void* kept, void* found) {
      *static_cast<T**>(kept) = static_cast<T*>(found);
      return false;
    };
    Search(where, typeid(T), keep, &result);
    return result;
  }
  template <class T> std::vector<Ref<T>> All(Where where) const {
    std::vector<Ref<T>> result;
    auto keep = [](void* kept, void* found) {
      static_cast<std::vector<Ref<T>>*>(kept)->push_back(static_cast<T*>(found));
      return true;
    };
    Search(where, typeid(T), keep, &result);
    return result;
  }

  Object* parent = nullptr;
  std::vector<Object*> children;
  std::vector<Component*> components;
  Vector2 position, scale{1, 1};
  float rotation = 0;
  mutable InWorld place;
  mutable bool isPlaceKnown = false;
  bool isActive = true, isActiveInTree = false, isLeaving = false;
};
