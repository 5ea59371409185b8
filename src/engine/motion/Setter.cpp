/*
 * Turns a text path into a function that writes one number. SetterOf goes to the child named
 * before the last slash, tries the fixed table of object properties, and failing that takes the
 * text up to the first dot as a component type. FindNumber then follows the remaining names
 * through the described members down to a bool, int or float. The search runs once; the function
 * it returns keeps a Ref beside what it needs for writing and tests that Ref at each call.
 */
#include "engine/motion/Setter.h"

#include "engine/data/Description.h"
#include "engine/world/World.h"

static std::runtime_error Missing(std::string_view what) { return std::runtime_error("no " + std::string(what)); }

static Function<void(float)> SetterOfPlace(Ref<Object> object, std::string_view member) {
  struct {
    std::string_view name;
    void (*set)(Object& object, float value);
  } all[] = {
      {"Position.x",
       [](Object& o, float x) {
         // The other axis is read at the moment of writing, so setters for x and y can drive one
         // object side by side without undoing each other.
         o.SetLocalPosition({x, o.LocalPosition().y});
       }},
      {"Position.y",
       [](Object& o, float y) {
         o.SetLocalPosition({o.LocalPosition().x, y});
       }},
      {"Scale",
       [](Object& o, float size) {
         o.SetLocalScale({size, size});
       }},
      {"Scale.x",
       [](Object& o, float x) {
         o.SetLocalScale({x, o.LocalScale().y});
       }},
      {"Scale.y",
       [](Object& o, float y) {
         o.SetLocalScale({o.LocalScale().x, y});
       }},
      {"Rotation", [](Object& o, float degrees) { o.SetLocalRotation(degrees); }},
      {"Active", [](Object& o, float isActive) { o.SetActive(isActive > 0.5f); }},
  };
  for (auto& one : all)
    if (one.name == member)
      return [object, set = one.set](float value) {
        if (object) set(*object, value);
      };
  // An empty function is no failure yet: SetterOf goes on to look among the components.
  return {};
}

struct Number {  // where one lies in a component
  const TypeData* type = nullptr;
  void* place = nullptr;
  void Set(float value) const {
    // Above one half is true, so 0.5 itself still gives false. An int is rounded, not cut: 2.6
    // becomes 3.
    if (type->kind == TypeData::Bool) *static_cast<bool*>(place) = value > 0.5f;
    else if (type->kind == TypeData::Int) *static_cast<int*>(place) = int(std::lround(value));
    else *static_cast<float*>(place) = value;
  }
};

// Takes one name off the path and calls itself for the rest: "Color.a" finds the member Color,
// then looks for "a" inside it. Without a dot the whole path is the name.
static Number FindNumber(const std::type_info& info, void* owner, std::string_view path) {
  auto dot = std::min(path.find('.'), path.size());
  Number number;
  ForLineage(info, owner, [&](const TypeData& type, void* part) {
    for (int i = 0; i < type.memberCount; ++i) {
      auto& member = type.members[i];
      if (!member.type || InfoOf(type).members[i] != path.substr(0, dot)) continue;
      number = {&member.type(), PlaceOf(member, part)};
      return true;
    }
    return false;
  });
  if (!number.type) return {};
  auto kind = number.type->kind;
  if (kind == TypeData::Class && dot < path.size())
    return FindNumber(*number.type->info, number.place, path.substr(dot + 1));
  // The sizes must match because Set writes through a plain float or int pointer; a wider member
  // would be half overwritten.
  bool isNumber = kind == TypeData::Bool || (kind == TypeData::Float && number.type->size == sizeof(float)) ||
                  (kind == TypeData::Int && number.type->size == sizeof(int));
  return isNumber && dot == path.size() ? number : Number();
}

Function<void(float)> SetterOf(Object& from, std::string_view path) {
  Ref<Object> object = &from;
  auto slash = path.rfind('/');
  if (slash != path.npos) object = from.Child(path.substr(0, slash));
  if (!object) throw Missing(path);
  std::string_view member = path.substr(slash + 1);  // npos + 1 is 0
  if (auto setter = SetterOfPlace(object, member)) return setter;

  auto dot = std::min(member.find('.'), member.size());
  auto* type = FindType(member.substr(0, dot));
  if (!type || dot == member.size()) throw Missing(path);
  for (Ref<Component> component : object->RawComponents()) {
    if (!CastTo(component.Get(), *type->type->info)) continue;
    // typeid gives the actual class of the component and the cast to void* gives the start of that
    // whole object, so the type and the address belong together.
    auto number = FindNumber(typeid(*component), dynamic_cast<void*>(component.Get()), member.substr(dot + 1));
    if (!number.type) throw Missing(path);
    return [component, number](float value) {
      if (component) number.Set(value);
    };
  }
  throw Missing(path);
}
