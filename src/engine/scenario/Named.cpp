#include "engine/scenario/Named.h"

#include "engine/Scenes.h"
#include "engine/data/Bound.h"
#include "engine/data/Description.h"
#include "engine/world/World.h"

static void Collect(Object& at, std::string_view path, std::vector<Ref<Object>>& found) {
  if (path.starts_with(at.Name)) {  // of many thousands: no text is put together for them
    auto rest = path.substr(at.Name.size());
    if (rest.empty()) found.push_back(&at);
    else if (rest[0] == '/')
      if (auto below = at.Child(rest.substr(1))) found.push_back(below);
  }
  for (auto* child : at.RawChildren()) Collect(*child, path, found);
}

static void CollectWith(const std::type_info& type, Object& at, std::vector<Ref<Object>>& found) {
  auto isOne = [&](Component* component) { return CastTo(component, type) != nullptr; };
  if (std::ranges::any_of(at.RawComponents(), isOne)) found.push_back(&at);
  for (auto* child : at.RawChildren()) CollectWith(type, *child, found);
}

std::vector<Ref<Object>> ObjectsNamed(std::string_view path) {
  std::vector<Ref<Object>> found;
  Collect(*Scenes::Root(), path, found);
  if (found.empty())
    if (auto object = ObjectIn(path)) found.push_back(object);
  if (auto* type = found.empty() ? FindType(path) : nullptr; type && IsKindOf(*type->info, typeid(Component)))
    CollectWith(*type->info, *Scenes::Root(), found);
  return found;
}
