// Scenes: the places of the game, loaded by address. One lies in content/, in a folder named scenes: "Map0" is
// content/map/scenes/Map0.json.
#pragma once
#include "engine/Event.h"
#include "engine/Object.h"
#include "engine/Task.h"

class Scenes {
 public:
  // Ends with the root object of the new scene, which is how the scene is known from then on; its Name is the address.
  // Replacing, it takes down all other scenes first. On top, it leaves them as they are. Fails if there is no such
  // scene.
  static Task<Ref<Object>> Load(std::string address, bool onTop = false);
  static Task<> Unload(Ref<Object> scene);
  static float Progress();  // of the running load, 0 to 1
  static bool Exists(std::string_view address);
  static std::vector<std::string> Addresses();

  static Ref<Object> Active();  // where new objects go
  static void SetActive(Ref<Object> scene);
  static std::vector<Ref<Object>> All();  // without what outlives scenes, in the order of loading
  static int Count() { return int(All().size()); }
  // Told when the scene's objects have had their first frame.
  static inline Event<void(Ref<Object> scene)> Loaded;
  static inline Event<void(Ref<Object> before, Ref<Object> now)> ActiveChanged;

  // Everywhere, hidden ones too, in the order of the tree.
  template <class T> static Ref<T> Find() { return Root()->template GetInChildren<T>(); }
  template <class T> static std::vector<Ref<T>> FindAll() { return Root()->template GetAllInChildren<T>(); }
  static Ref<Object> Find(std::string_view name);
  static std::vector<Ref<Object>> FindByTag(std::string_view tag);
  static Ref<Object> Root();     // of all scenes
  static Ref<Object> Lasting();  // whatever is below it outlives scenes
};
