/*
 * Loads, unloads and searches the scenes, which hang below the world's root. Loads take turns by
 * way of loadProgress, where less than 1 means that one is under way. Load builds the new scene
 * before it removes any old one, so a failed build leaves the old scenes in place.
 */
#include "engine/Scenes.h"

#include "engine/data/Builder.h"
#include "engine/world/World.h"

static World& Here() { return World::Now(); }

Ref<Object> Scenes::Root() { return Here().root; }
Ref<Object> Scenes::Lasting() { return Here().lasting; }
Ref<Object> Scenes::Active() { return Here().activeScene; }
std::vector<Ref<Object>> Scenes::All() { return Here().scenes; }
float Scenes::Progress() { return Here().loadProgress; }

void Scenes::SetActive(Ref<Object> scene) {
  Ref<Object> before = std::exchange(Here().activeScene, scene);
  if (before != scene) ActiveChanged.Raise(before, scene);
}

void World::DestroyScene(Ref<Object> scene) {
  std::erase(scenes, scene);
  if (scene) Remove(scene.Get());
}

Task<Ref<Object>> Scenes::Load(std::string address, bool onTop) {
  while (Here().loadProgress < 1) co_await NextFrame();  // one after another
  // Nothing is awaited between the check and this line, so of several waiting loads only one gets
  // through.
  Here().loadProgress = 0;
  co_await NextFrame();
  Ref<Object> scene;
  try {
    scene = Builder::BuildScene(address);
  } catch (...) {
    Here().loadProgress = 1;
    throw;
  }
  Here().loadProgress = 0.9f;
  co_await NextFrame();

  // What the old scenes held, such as the places of singletons, is free before the new one wakes.
  if (!onTop)
    for (auto& old : All()) Here().DestroyScene(old);
  // Listed and active before Attach, whose OnAwake hooks may ask for the active scene.
  Here().scenes.push_back(scene);
  if (!onTop || !Active()) SetActive(scene);
  Here().Attach(scene.Get(), Here().root);
  Here().loadProgress = 1;

  co_await NextFrame();
  co_await EndOfFrame();
  // By now the new components have had their turn for OnStart and OnUpdate.
  Loaded.Raise(scene);
  co_return scene;
}

Task<> Scenes::Unload(Ref<Object> scene) {
  co_await EndOfFrame();
  if (!scene) co_return;
  bool wasActive = scene == Active();
  Here().DestroyScene(scene);
  if (wasActive) SetActive(Here().scenes.empty() ? Ref<Object>() : Here().scenes.back());
}

// Parents come before their children, and hidden objects are visited too. The size is read anew at
// each step.
template <class F> static void ForEach(Object* o, F& visit) {
  visit(o);
  for (std::size_t i = 0; i < o->RawChildren().size(); ++i) ForEach(o->RawChildren()[i], visit);
}
Ref<Object> Scenes::Find(std::string_view name) {
  Ref<Object> found;
  auto look = [&](Object* o) {
    if (!found && o->Name == name) found = o;
  };
  ForEach(Here().root, look);
  return found;
}
std::vector<Ref<Object>> Scenes::FindByTag(std::string_view tag) {
  std::vector<Ref<Object>> found;
  auto look = [&](Object* o) {
    if (o->Tag == tag) found.push_back(o);
  };
  ForEach(Here().root, look);
  return found;
}
