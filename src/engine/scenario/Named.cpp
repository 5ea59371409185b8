/*
 * Finds objects by path in one walk from the root of the scenes, with a list for each path. Paths
 * that match nothing there are tried as a reference to a member, then as a component class; what
 * still isn't found keeps an empty list.
 */
#include "engine/scenario/Named.h"

#include "engine/Scenes.h"
#include "engine/data/Bound.h"
#include "engine/data/Description.h"
#include "engine/world/World.h"

using Found = std::vector<Ref<Object>>;

// One walk for all paths, as there are many thousands of objects. No text is put together for them.
static void Collect(Object& at, std::span<const std::string_view> paths, std::span<Found> found) {
  for (std::size_t i = 0; i < paths.size(); ++i) {
    // For "Popup/Close", an object "Popup" leaves "/Close" and its child is looked up. One called
    // "Pop" leaves "up/Close", which is no match.
    if (!paths[i].starts_with(at.Name)) continue;
    auto rest = paths[i].substr(at.Name.size());
    if (rest.empty()) found[i].push_back(&at);
    else if (rest[0] == '/')
      if (auto below = at.Child(rest.substr(1))) found[i].push_back(below);
  }
  for (auto* child : at.RawChildren()) Collect(*child, paths, found);
}

static void CollectWith(const std::type_info& type, Object& at, Found& found) {
  auto isOne = [&](Component* component) { return CastTo(component, type) != nullptr; };
  // Asks whether there is any, so an object with two such components is still listed once.
  if (std::ranges::any_of(at.RawComponents(), isOne)) found.push_back(&at);
  for (auto* child : at.RawChildren()) CollectWith(type, *child, found);
}

// Nothing is called that.
static Found ObjectsMeantBy(std::string_view path) {
  if (auto object = ObjectIn(path)) return {object};
  Found found;
  auto* type = FindType(path);
  if (type && IsKindOf(*type->info, typeid(Component))) CollectWith(*type->info, *Scenes::Root(), found);
  return found;
}

std::vector<Found> ObjectsNamed(std::span<const std::string_view> paths) {
  std::vector<Found> found(paths.size());
  Collect(*Scenes::Root(), paths, found);
  for (std::size_t i = 0; i < paths.size(); ++i)
    if (found[i].empty()) found[i] = ObjectsMeantBy(paths[i]);
  return found;
}
Found ObjectsNamed(std::string_view path) { return std::move(ObjectsNamed({&path, 1})[0]); }
