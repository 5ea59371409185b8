#include "engine/scenario/Expectation.h"

#include "engine/ReadNumber.h"
#include "engine/Scenes.h"
#include "engine/data/Bound.h"
#include "engine/scenario/Named.h"
#include "engine/storage/StorageFile.h"
#include "engine/text/Readable.h"
#include "engine/world/World.h"

// --- texts
static bool IsPartOfWord(const std::string& text, std::size_t at) {
  return at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] & 0x80);
}
static bool HasWords(const std::string& text, const std::string& words) {  // "5 coins" isn't in "25 coins"
  for (auto at = text.find(words); at != text.npos; at = text.find(words, at + 1)) {
    auto end = at + words.size();
    bool isCutBefore = IsPartOfWord(text, at) && at && IsPartOfWord(text, at - 1);
    bool isCutAfter = IsPartOfWord(text, end - 1) && IsPartOfWord(text, end);
    if (!isCutBefore && !isCutAfter) return true;
  }
  return false;
}
static std::string LookForText(const std::string& words, bool isWanted) {
  auto texts = ReadableTexts();
  auto has = [&](auto& text) { return HasWords(text, words); };
  bool isThere = std::any_of(texts.begin(), texts.end(), has);
  if (isThere == isWanted) return "";
  if (isThere) return Format("\"{0}\" can be read", words);
  std::string all;
  for (auto& text : texts) all += Format("{0}\"{1}\"", all.empty() ? "" : ", ", text);
  return Format("\"{0}\" can't be read, only {1}", words, all.empty() ? "nothing" : all);
}

// --- objects
static std::string LookForObject(const std::string& name, bool isWanted) {
  auto all = ObjectsNamed(name);
  bool isActive = std::any_of(all.begin(), all.end(), [](auto& object) { return object->IsActiveInTree(); });
  if (isActive == isWanted) return "";
  if (isActive) return Format("\"{0}\" is active", name);
  return Format(all.empty() ? "there is no object \"{0}\"" : "\"{0}\" is hidden", name);
}

// --- values
static int OrderOf(double a, double b) {  // 0.66 is also what was added up to 0.65999997
  bool areWhole = a == std::round(a) && b == std::round(b);
  if (!areWhole && std::abs(a - b) <= 1e-5 * std::max(std::abs(a), std::abs(b))) return 0;
  return (a > b) - (a < b);
}
static bool Holds(const std::string& value, const std::string& comparison, const std::string& other) {
  auto a = ReadNumber<double>(value), b = ReadNumber<double>(other);
  int order = a && b ? OrderOf(*a, *b) : value.compare(other);
  if (comparison == "==") return order == 0;
  if (comparison == "!=") return order != 0;
  if (comparison == "<") return order < 0;
  if (comparison == "<=") return order <= 0;
  if (comparison == ">") return order > 0;
  return order >= 0;
}
static std::string ValueAt(const std::string& path, const std::string& arguments) {
  auto call = '"' + path + '"' + arguments;
  if (!arguments.empty()) return CallOperation(call);
  try {
    return ReadMember(path);
  } catch (const std::exception&) {
    auto problem = std::current_exception();
    try {
      return CallOperation(call);
    } catch (const std::exception&) {
      std::rethrow_exception(problem);
    }
  }
}
static std::string CompareMember(const std::string& path, const std::string& arguments, const std::string& comparison,
                                 const std::string& wanted) {
  std::string value;
  try {
    value = ValueAt(path, arguments);
  } catch (const std::exception& e) {  // its object may come later
    return e.what();
  }
  return Holds(value, comparison, wanted) ? "" : Format("{0}{1} is {2}", path, arguments, value);
}
static bool IsComparison(const std::string& word) {
  constexpr std::string_view comparisons[] = {"==", "!=", "<", "<=", ">", ">="};
  return std::find(std::begin(comparisons), std::end(comparisons), word) != std::end(comparisons);
}
static std::string ComparePref(const std::string& key, const std::string& wanted) {
  auto* stored = World::Now().storage->Find(key);
  if (!stored) return wanted.empty() || wanted == "0" ? "" : Format("{0} isn't stored", key);
  auto value = std::visit([](auto& v) { return Printed(v).text; }, *stored);
  return Holds(value, "==", wanted) ? "" : Format("{0} is {1}", key, value);
}

static std::string CompareScene(const std::string& wanted) {
  auto scene = Scenes::Active();
  if (scene && scene->Name == wanted) return "";
  return scene ? Format("the scene is {0}", scene->Name) : "there is no scene yet";
}

Expectation ReadExpectation(Words& words, LogReader& log) {
  bool isWanted = !words.TakeIf("no");
  if (words.TakeIf("text")) return [text = words.Take("a text").text, isWanted] { return LookForText(text, isWanted); };
  if (words.TakeIf("object")) {
    auto name = words.Take("an object").text;
    words.TakeIf("active");
    return [name, isWanted] { return LookForObject(name, isWanted); };
  }
  if (!isWanted) throw std::runtime_error("after \"no\" comes \"text\" or \"object\"");
  if (words.TakeIf("scene")) return [scene = words.Take("a scene").text] { return CompareScene(scene); };
  if (words.TakeIf("pref")) {
    auto key = words.Take("a stored value").text, value = words.Take("its value").text;
    return [key, value] { return ComparePref(key, value); };
  }
  if (words.TakeIf("log")) {
    auto part = words.Take("a part of a line").text;
    log.Expect(part);
    return [part, &log] { return log.Take(part) ? "" : Format("no new line in the log has \"{0}\"", part); };
  }
  auto path = words.Take("text, object, scene, pref, log or a member").text, comparison = words.Take("==").text;
  std::string arguments;
  while (!IsComparison(comparison)) {
    arguments += Format(" '{0}'", comparison);
    comparison = words.Take("==").text;
  }
  auto value = words.Take("a value").text;
  return [=] { return CompareMember(path, arguments, comparison, value); };
}
