#include "engine/scenario/Named.h"

#include "engine/Scenes.h"
#include "engine/data/Bound.h"

static void Collect(Object& at, std::string_view path, std::vector<Ref<Object>>& found) {
  if (at.Name == path) found.push_back(&at);
  else if (path.starts_with(at.Name + "/"))
    if (auto below = at.Child(path.substr(at.Name.size() + 1))) found.push_back(below);
  for (auto* child : at.RawChildren()) Collect(*child, path, found);
}

std::vector<Ref<Object>> ObjectsNamed(std::string_view path) {
  std::vector<Ref<Object>> found;
  Collect(*Scenes::Root(), path, found);
  if (found.empty())
    if (auto object = ObjectIn(path)) found.push_back(object);
  return found;
}
