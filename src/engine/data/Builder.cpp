#include "engine/data/Builder.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/Scenes.h"
#include "engine/Service.h"
#include "engine/data/AssetData.h"
#include "engine/data/Description.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/world/World.h"

struct TemplateData : AssetData {
  std::string text;
};

static std::map<std::string, std::unique_ptr<TemplateData>, std::less<>>& Templates() {
  static std::map<std::string, std::unique_ptr<TemplateData>, std::less<>> all;
  return all;
}
void DefineTemplate(std::string_view path, std::string_view json) {
  Templates()[std::string(path)] = std::make_unique<TemplateData>(TemplateData{{std::string(path)}, std::string(json)});
}
static const TemplateData* FindTemplate(std::string_view path) {
  auto& known = Templates()[std::string(path)];
  if (known) return known.get();
  known = std::make_unique<TemplateData>(TemplateData{{std::string(path)}, "{}"});
  try {
    known->text = ReadContent(std::string(path) + ".json");
  } catch (const std::exception& e) {
    Log::Error("{0}", e.what());
  }
  return known.get();
}

std::string ReadContent(std::string_view path) {
  std::ifstream file(ContentFolder() / path, std::ios::binary);
  if (!file) throw std::runtime_error("there is no content/" + std::string(path));
  return {std::istreambuf_iterator<char>(file), {}};
}
std::string SettingsText(std::string_view part) {
  static const Json all = Json::parse(ReadContent("settings.json"), nullptr, true, true);
  return all.contains(part) ? all[std::string(part)].dump() : "{}";
}

std::string Asset::ToText() const { return data ? data->path : ""; }
Template::Template(std::string_view path) : Asset(FindTemplate(path)) {}
Ref<Object> Template::Create(Vector2 position, Ref<Object> parent) const {
  if (!data) return {};
  Object* o = Builder::Build(static_cast<const TemplateData*>(data)->text, data->path);
  o->SetLocalPosition(position);
  World::Now().Attach(o, parent ? parent.Get() : World::Now().activeScene.Get());
  if (parent) o->SetPosition(position);
  return o;
}

class Draft : public Reading {  // one tree that is being built
 public:
  void Fill(Object* o, const Json& j);
  void Connect();
  void FoundReference(const TypeData& type, void* place, std::string path) override {
    references.push_back({type, place, std::move(path), object});
  }
  void FoundCall(const TypeData& event, void* place, std::string line) override {
    event.connect(place, component, [line = std::move(line), from = object] { CallOperation(line, from.Get()); });
  }

 private:
  struct Reference {
    const TypeData& type;
    void* place;
    std::string path;
    Ref<Object> from;
  };
  std::vector<Reference> references;
  Ref<Object> object;
  Component* component = nullptr;
};

void Draft::Fill(Object* o, const Json& j) {
  if (j.contains("use")) {
    auto* used = FindTemplate(j["use"].get<std::string>());
    Fill(o, Json::parse(used->text, nullptr, true, true));
  }
  for (auto& [key, value] : j.items()) {
    if (key == "use") continue;
    if (key == "name") o->Name = value;
    else if (key == "tag") o->Tag = value;
    else if (key == "layer") o->Layer = std::string_view(value.get_ref<const std::string&>());
    else if (key == "at") o->SetLocalPosition({value[0], value[1]});
    else if (key == "turn") o->SetLocalRotation(value);
    else if (key == "scale") o->SetLocalScale({value[0], value[1]});
    else if (key == "active") Builder::SetActive(o, value);
    else if (key == "children") {
      for (auto& child : value) {
        Ref<Object> c = child.contains("name") ? o->Child(child["name"].get<std::string>()) : nullptr;  // a used one's
        Fill(c ? c.Get() : Builder::AddChild(o), child);
      }
    } else if (auto* t = FindType(key.substr(0, key.find(' '))); t && t->type->create) {
      int number = key.find(' ') == key.npos ? 1 : std::stoi(key.substr(key.find(' ')));
      Component* c = nullptr;
      for (auto* old : o->RawComponents())
        if (typeid(*old) == *t->type->info && !--number) c = old;
      if (!c) c = World::Make(*t->type, o);
      object = o, component = c;
      ReadValue(*t->type, dynamic_cast<void*>(c), value, t->name, this);
    } else {
      Log::Error("{0}: no component {1}", o->Name, key);
    }
  }
}

void Draft::Connect() {  // everything exists now
  for (auto& r : references) {
    Ref<Object> to = r.from;
    std::string_view path = r.path;
    while (path.starts_with("../")) to = to->Parent(), path.remove_prefix(3);
    if (!path.empty() && path != ".") to = to->Child(path);
    struct Raw {  // what every Ref consists of
      void* pointer;
      Lifetime life;
    };
    void* found = nullptr;
    if (to && *r.type.info == typeid(Object)) {
      *(Ref<Object>*)r.place = to;
      found = to.Get();
    } else if (to) {
      for (auto* c : to->RawComponents()) {
        found = CastTo(c, *r.type.info);
        if (!found) continue;
        Ref<Component> ref = c;
        Raw raw;
        std::memcpy(&raw, (void*)&ref, sizeof raw);
        raw.pointer = found;
        std::memcpy(r.place, &raw, sizeof raw);
        break;
      }
    }
    if (!found) Log::Error("nothing at {0}", r.path);
  }
}

void Builder::SetActive(Object* o, bool isActive) { o->isActive = isActive; }
Object* Builder::AddChild(Object* parent) {
  auto* child = World::MakeObject();
  child->parent = parent;
  parent->children.push_back(child);
  return child;
}
Object* Builder::Build(std::string_view json, std::string_view) {
  Draft draft;
  Object* o = World::MakeObject();
  draft.Fill(o, Json::parse(json, nullptr, true, true));
  draft.Connect();
  return o;
}

static std::map<std::string, std::string> FindScenes() {  // their files by their addresses
  std::map<std::string, std::string> all;
  for (auto& file : std::filesystem::recursive_directory_iterator(ContentFolder()))
    if (file.path().parent_path().filename() == "scenes" && file.path().extension() == ".json")
      all[file.path().stem()] = std::filesystem::relative(file.path(), ContentFolder());
  return all;
}
Object* Builder::BuildScene(std::string_view address) {
  if (auto defined = Templates().find("scenes/" + std::string(address)); defined != Templates().end()) {
    Object* scene = Build(defined->second->text, defined->first);
    scene->Name = address;
    return scene;
  }
  auto scenes = FindScenes();
  auto at = scenes.find(std::string(address));
  if (at == scenes.end()) throw std::runtime_error("there is no scene " + std::string(address));
  Object* scene = Build(ReadContent(at->second), at->second);
  scene->Name = address;
  return scene;
}
bool Scenes::Exists(std::string_view address) { return FindScenes().count(std::string(address)); }
std::vector<std::string> Scenes::Addresses() {
  std::vector<std::string> all;
  for (auto& [address, file] : FindScenes()) all.push_back(address);
  return all;
}

// --- by name
static std::pair<Entity*, std::string> Reach(std::string_view path, Object* from) {  // [object/]Class.Member
  Ref<Object> at = from ? Ref<Object>(from) : Scenes::Root();
  auto slash = path.rfind('/');
  if (slash != path.npos) {
    auto o = path.substr(0, slash);
    while (o.starts_with("..")) at = at->Parent(), o.remove_prefix(std::min<std::size_t>(3, o.size()));
    if (!o.empty()) at = at->Child(o);
    path.remove_prefix(slash + 1);
  }
  auto dot = path.find('.');
  auto* t = FindType(path.substr(0, dot));
  if (!t) throw std::runtime_error("no class " + std::string(path.substr(0, dot)));
  for (auto c : (slash == path.npos ? Scenes::Root() : at)->GetAllInChildren<Component>())
    if (CastTo(c.Get(), *t->type->info)) return {c.Get(), std::string(path.substr(dot + 1))};
  for (auto& s : World::Now().services)
    if (CastTo(s.get(), *t->type->info)) return {s.get(), std::string(path.substr(dot + 1))};
  throw std::runtime_error("no living " + t->name);
}
std::string ReadMember(std::string_view path, Object* from) {
  auto [e, name] = Reach(path, from);
  auto dot = name.find('.');
  std::string result = "?", first = name.substr(0, dot);
  ForLineage(typeid(*e), dynamic_cast<void*>(e), [&, &name = name](const TypeData& c, void* o) {
    for (int i = 0; i < c.memberCount; ++i)
      if (c.members[i].type && InfoOf(c).members[i] == first) {
        Json j = WriteValue(c.members[i].type(), PlaceOf(c.members[i], o));
        if (dot != name.npos) j = Json(j[name.substr(dot + 1)]);
        return result = j.is_string() ? j.get<std::string>() : j.dump(), true;
      }
    return false;
  });
  return result;
}
std::string CallOperation(std::string_view line, Object* from) {
  auto space = line.find(' ');
  auto [e, name] = Reach(line.substr(0, space), from);
  std::istringstream rest(space == line.npos ? "" : std::string(line.substr(space + 1)));
  std::string result = "?";
  ForLineage(typeid(*e), dynamic_cast<void*>(e), [&, &name = name](const TypeData& c, void* o) {
    for (int i = 0; i < c.memberCount; ++i)
      if (auto* s = c.members[i].signature; s && InfoOf(c).members[i] == name) {
        std::vector<std::string> words(s->count);
        std::vector<std::array<char, 64>> raw(s->count);
        void* arguments[8];
        for (int a = 0; a < s->count; ++a) {
          rest >> words[a];
          auto& t = s->parameters[a]();
          raw[a] = {};
          arguments[a] = t.kind == TypeData::Text ? (void*)&words[a] : raw[a].data();
          if (t.kind != TypeData::Text)
            ReadValue(t, arguments[a],
                      t.kind == TypeData::Enum ? Json(words[a])
                      : words[a].empty()       ? Json(0)
                                               : Json::parse(words[a]),
                      name, nullptr);
        }
        auto& rt = s->result();
        std::string text;
        alignas(16) char r[64] = {};
        s->call(o, c.members[i].pointer, arguments, rt.kind == TypeData::Text ? (void*)&text : r);
        return result = rt.kind == TypeData::Void   ? ""
                        : rt.kind == TypeData::Text ? text
                                                    : WriteValue(rt, r).dump(),
               true;
      }
    return false;
  });
  return result;
}

std::unique_ptr<Entity> MakeService(const std::type_info& wanted) {
  for (auto* t : AllTypes())
    if (t->create && IsKindOf(*t->info, wanted) && IsKindOf(*t->info, typeid(Entity)))
      return std::unique_ptr<Entity>(t->create());
  throw std::runtime_error("nothing implements a service");
}
