#include "engine/data/Check.h"

#include <filesystem>

#include "engine/Content.h"
#include "engine/Text.h"
#include "engine/data/Bound.h"
#include "engine/data/Builder.h"
#include "engine/data/Description.h"
#include "engine/data/Folders.h"
#include "engine/data/ObjectPlan.h"
#include "engine/data/Templates.h"
#include "engine/world/Errors.h"
#include "engine/world/World.h"

struct ListedTable {
  std::string path;  // of a file, or of a folder with / at its end
  std::string part;  // of that file; "" is all of it
  const TypeData& type;
  bool Has(const std::string& file) const { return file == path || (path.ends_with('/') && file.starts_with(path)); }
};
static std::vector<ListedTable>& AllTables() {
  static std::vector<ListedTable> all;
  return all;
}
void ListTable(const char* path, const char* part, const TypeData& type) { AllTables().push_back({path, part, type}); }

static void CheckTemplate(const std::string& path) {
  if (auto* plan = PlanOf(path)) World::Now().Remove(Builder::Build(*plan));
}

// English stands in for what another language lacks, but a player should never see that.
static void CheckTexts(const std::string& path) {
  auto file = JsonNode::Parse(ReadContent(path), "content/" + path);
  std::string missing;
  for (auto& key : Texts::Keys())
    if (!file.Find(key)) missing += (missing.empty() ? "" : ", ") + key;
  if (!missing.empty()) TellMistake(file.position, "these aren't translated: " + missing);
}

static void CheckName(const TypeData& type, const std::string& path) {
  if (type.kind != TypeData::Class || !InfoOf(*type.info).FindOperation("CheckName")) return;
  auto name = std::filesystem::path(path).stem().string();
  CallOperation(Format("{0}.CheckName '{1}'", InfoOf(*type.info).name, name));
}

static void CheckFile(const std::string& path) {
  bool isTable = false;
  for (auto& table : AllTables()) {
    if (!table.Has(path)) continue;
    isTable = true;
    auto file = JsonNode::Parse(ReadContent(path), "content/" + path);
    auto* node = table.part.empty() ? &file : file.Find(table.part);
    bool isKnown = table.type.kind != TypeData::Void;  // otherwise it need only be JSON
    if (node && isKnown) DataValue::Read(table.type, *node, DataValue::Source::Content);
    if (table.path.ends_with('/')) CheckName(table.type, path);
  }
  if (isTable) return;
  if (path.starts_with("texts/")) return CheckTexts(path);
  // These folders hold what their own parts of the engine read.
  bool isPlain = path == "settings.json";
  for (auto* folder : {"art/", "fonts/", "sound/"}) isPlain |= path.starts_with(folder);
  if (isPlain) JsonNode::Parse(ReadContent(path), "content/" + path);
  else CheckTemplate(path.substr(0, path.rfind('.')));
}

static std::vector<std::string> AllFiles() {
  std::vector<std::string> paths;
  for (auto& file : std::filesystem::recursive_directory_iterator(ContentFolder()))
    if (file.path().extension() == ".json") paths.push_back(file.path().lexically_relative(ContentFolder()));
  std::sort(paths.begin(), paths.end());
  return paths;
}

std::vector<std::string> CheckContent() {
  MistakeCollector collector;
  auto check = [](auto how, const std::string& path) {
    try {
      how(path);
    } catch (...) {
      TellMistake({}, CaughtError());
    }
  };
  ReadTemplatesAgain();  // what was read before told its mistakes then
  for (auto& path : AllFiles()) check(CheckFile, path);
  for (auto& table : AllTables())
    if (!table.path.ends_with('/')) check(ReadContent, table.path);
  for (auto& path : DefinedTemplates()) check(CheckTemplate, path);

  std::vector<std::string> mistakes;  // a template's own show again in all that use it
  for (auto& mistake : collector.mistakes)
    if (std::find(mistakes.begin(), mistakes.end(), mistake) == mistakes.end()) mistakes.push_back(mistake);
  return mistakes;
}
