/*
 * Keeps one record for each path, made by Find when the path is first mentioned, and reads its
 * plan when PlanOf first needs it. Create builds an object from the plan and attaches it to a
 * parent. Plans can be dropped and read again, but the records stay, because Template handles
 * point at them. Scenes are ordinary templates that are found by a short address.
 */
#include "engine/data/Templates.h"

#include <filesystem>
#include <optional>

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/data/AssetData.h"
#include "engine/data/Builder.h"
#include "engine/data/Folders.h"
#include "engine/data/ObjectPlan.h"
#include "engine/world/World.h"

struct TemplateData : AssetData {
  std::optional<std::string> defined;  // by a test
  std::optional<ObjectPlan> plan;      // once it has been read
  // Keeps the plan through ForgetSinglePlans.
  bool isMade = false;                 // as an object of its own, not only as a part of others
  bool isBeingRead = false;
  bool isReported = false;  // that it is missing
};

using TemplatesByPath = std::map<std::string, std::unique_ptr<TemplateData>, std::less<>>;
static TemplatesByPath& AllTemplates() {
  static TemplatesByPath all;
  return all;
}

static std::string FileOf(const std::string& path) { return path + ".json"; }

// Paths without a file get a record too, so the disk is asked only once for each. Records lie
// behind pointers and are never erased, so the reference stays good.
static TemplateData& Find(std::string_view path) {
  auto& all = AllTemplates();
  if (auto known = all.find(path); known != all.end()) return *known->second;
  auto data = std::make_unique<TemplateData>();
  data->path = path;
  data->isMissing = !std::filesystem::exists(ContentFolder() / FileOf(data->path));
  return *all.emplace(path, std::move(data)).first->second;
}

static void ReadPlan(TemplateData& data) {
  // Set before reading, since a template that uses this one asks PlanOf again. It then gets none,
  // which ends the circle.
  data.isBeingRead = true;
  ObjectPlan plan;
  try {
    auto text = data.defined ? *data.defined : ReadContent(FileOf(data.path));
    plan.Read(JsonNode::Parse(text, "content/" + FileOf(data.path)));
  } catch (const std::exception& e) {
    // Needs no position: errors from Parse already begin with file and line. The plan is kept even
    // so, empty if the text was no JSON, so the same mistake isn't told at each use.
    TellMistake({}, e.what());
  }
  data.plan = std::move(plan);
  data.isBeingRead = false;
}

// The pointer is good only until ForgetSinglePlans or ReadTemplatesAgain drops the plan.
const ObjectPlan* PlanOf(std::string_view path) {
  auto& data = Find(path);
  if (data.isMissing || data.isBeingRead) return nullptr;
  if (!data.plan) ReadPlan(data);
  return &*data.plan;
}

void ForgetSinglePlans() {
  for (auto& [path, data] : AllTemplates())
    if (!data->isMade && !data->isBeingRead) data->plan.reset();
}

void ReadTemplatesAgain() {
  for (auto& [path, data] : AllTemplates()) data->plan.reset();
}

// --- for tests. When one changes, others may use it.
std::vector<std::string> DefinedTemplates() {
  std::vector<std::string> paths;
  for (auto& [path, data] : AllTemplates())
    if (data->defined) paths.push_back(path);
  return paths;
}
void DefineTemplate(std::string_view path, std::string_view json) {
  auto& data = Find(path);
  // Goes before a file of the same path.
  data.defined = json;
  data.isMissing = false;
  ReadTemplatesAgain();
}
void ForgetDefinedTemplates() {
  bool hasChanged = false;
  for (auto& [path, data] : AllTemplates()) {
    if (!data->defined) continue;
    data->defined.reset();
    // A file may lie at this path as well, so the disk is asked again.
    data->isMissing = !std::filesystem::exists(ContentFolder() / FileOf(path));
    hasChanged = true;
  }
  // Without a change the plans that were read can stay.
  if (hasChanged) ReadTemplatesAgain();
}

// --- the handle
std::string Asset::ToText() const { return data ? data->path : ""; }
bool Asset::IsMissing() const { return data && data->isMissing; }

Template::Template(std::string_view path) : Asset(&Find(path)) {}

Ref<Object> Template::Create(Vector2 position, Ref<Object> parent) const {
  if (!data) return {};
  auto* plan = PlanOf(data->path);
  Find(data->path).isMade = true;
  // The exchange sets the mark while it reads it, so each missing template is logged once, however
  // often it is created. The caller still gets an object, made from an empty plan.
  if (!plan && !std::exchange(Find(data->path).isReported, true)) Log::Error("there is no template {0}", data->path);
  Object* object = Builder::Build(plan ? *plan : ObjectPlan());
  if (!parent) parent = Scenes::Active();
  // The position is meant in the world and becomes local to the parent, here the active scene if
  // none was given.
  object->SetLocalPosition(parent ? parent->ToLocal(position) : position);
  World::Now().Attach(object, parent.Get());
  return object;
}

// --- scenes: templates in folders of that name, known by their file's name alone
static std::map<std::string, std::string, std::less<>> ScenesByAddress() {
  // The folders are searched only once. Test scenes are added to a copy at each call, so they come
  // and go, and replace a file's scene of the same address.
  static const auto inFiles = [] {
    std::map<std::string, std::string, std::less<>> all;
    for (auto& file : std::filesystem::recursive_directory_iterator(ContentFolder())) {
      auto path = file.path().lexically_relative(ContentFolder()).replace_extension();
      // Only files directly in a folder named "scenes" count. If two share a file name, the one
      // met last keeps the address.
      if (file.path().extension() == ".json" && path.parent_path().filename() == "scenes") all[path.filename()] = path;
    }
    return all;
  }();
  auto all = inFiles;
  constexpr std::string_view folder = "scenes/";
  for (auto& [path, data] : AllTemplates())
    if (data->defined && path.starts_with(folder)) all[path.substr(folder.size())] = path;
  return all;
}
std::string ScenePath(std::string_view address) {
  auto all = ScenesByAddress();
  auto at = all.find(address);
  return at == all.end() ? "" : at->second;
}
bool Scenes::Exists(std::string_view address) { return !ScenePath(address).empty(); }
std::vector<std::string> Scenes::Addresses() {
  std::vector<std::string> all;
  for (auto& [address, path] : ScenesByAddress()) all.push_back(address);
  return all;
}
