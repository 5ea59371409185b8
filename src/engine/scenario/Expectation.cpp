/*
 * Turns words of a scenario into a check that can be called repeatedly and looks at the game anew
 * each time. ReadExpectation chooses the kind by the first words, reads the rest at once and
 * returns a lambda that keeps them. The lambda answers with an empty text if the demand is met,
 * else with what is there instead. Values are compared as numbers if both are numbers, else as
 * times, else as plain text.
 */
#include "engine/scenario/Expectation.h"

#include "engine/DateTime.h"
#include "engine/ReadNumber.h"
#include "engine/Scenes.h"
#include "engine/data/Bound.h"
#include "engine/scenario/Named.h"
#include "engine/storage/StorageFile.h"
#include "engine/text/Readable.h"
#include "engine/world/World.h"

// --- texts
static bool IsPartOfWord(const std::string& text, std::size_t at) {
  // The cast is needed because isalnum isn't defined for negative values. Bytes from 0x80 on, as
  // in UTF-8 letters beyond ASCII, count as parts of a word.
  return at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] & 0x80);
}
static bool HasWords(const std::string& text, const std::string& words) {  // "5 coins" isn't in "25 coins"
  for (auto at = text.find(words); at != text.npos; at = text.find(words, at + 1)) {
    auto end = at + words.size();
    // A word is cut only where both neighbours are parts of one. In "25 coins" the match for "5
    // coins" starts at 1, between "2" and "5", so it is passed over and the search goes on.
    bool isCutBefore = IsPartOfWord(text, at) && at && IsPartOfWord(text, at - 1);
    // For empty words end - 1 wraps round to the largest number, which IsPartOfWord turns down, so
    // they are found in any text.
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
  // One active object of that name is enough, however many others are hidden. For "no object"
  // hidden ones do no harm.
  bool isActive = std::any_of(all.begin(), all.end(), [](auto& object) { return object->IsActiveInTree(); });
  if (isActive == isWanted) return "";
  if (isActive) return Format("\"{0}\" is active", name);
  return Format(all.empty() ? "there is no object \"{0}\"" : "\"{0}\" is hidden", name);
}

// --- values
static std::optional<double> NumberIn(const std::string& text) {  // a switch is 1 or 0 too
  if (text == "true" || text == "false") return text == "true";
  return ReadNumber<double>(text);
}
static int OrderOf(double a, double b) {  // 0.66 is also what was added up to 0.65999997
  // Whole numbers are compared exactly: 1000000 and 1000001 would otherwise be equal, as the
  // tolerance there is about 10. For 0.66 it is 0.0000066, far more than the 0.00000003 of a
  // rounding error.
  bool areWhole = a == std::round(a) && b == std::round(b);
  if (!areWhole && std::abs(a - b) <= 1e-5 * std::max(std::abs(a), std::abs(b))) return 0;
  return (a > b) - (a < b);
}
static std::optional<DateTime> TimeIn(const std::string& text) try {
  // In UTC, so that times given in different zones can be compared.
  return DateTime::FromText(text).ToUtc();
} catch (const std::exception&) {  // this is none
  return {};
}
static int OrderOf(const std::string& a, const std::string& b) {
  // Both sides must be numbers. Then "10" comes after "9", while as text it would come before it.
  if (auto x = NumberIn(a), y = NumberIn(b); x && y) return OrderOf(*x, *y);
  if (auto x = TimeIn(a), y = TimeIn(b); x && y) return (*x > *y) - (*x < *y);
  return a.compare(b);
}
static bool Holds(const std::string& value, const std::string& comparison, const std::string& other) {
  int order = OrderOf(value, other);
  if (comparison == "==") return order == 0;
  if (comparison == "!=") return order != 0;
  if (comparison == "<") return order < 0;
  if (comparison == "<=") return order <= 0;
  if (comparison == ">") return order > 0;
  // Only ">=" is left, as TakeComparison lets no others through.
  return order >= 0;
}
struct Asked {  // a member, or an operation with its arguments
  std::string path, arguments;

  // Arguments come with a space and quotes of their own, so path and arguments together form the
  // whole call. With none, the path is tried as a member first and then as an operation.
  std::string Answer() const {
    std::string call = '"' + path + '"' + arguments;
    if (!arguments.empty()) return CallOperation(call);
    try {
      return ReadMember(path);
    } catch (const std::exception&) {
      // Kept because a plain throw in the inner handler would pass on the second problem. If both
      // ways fail, the one from reading the member is told.
      auto problem = std::current_exception();
      try {
        return CallOperation(call);
      } catch (const std::exception&) {
        std::rethrow_exception(problem);
      }
    }
  }
};
static std::string Compare(const Asked& asked, const std::string& comparison, const std::string& wanted) {
  std::string value;
  try {
    value = asked.Answer();
  } catch (const std::exception& e) {  // its object may come later
    return e.what();
  }
  return Holds(value, comparison, wanted) ? "" : Format("{0}{1} is {2}", asked.path, asked.arguments, value);
}
static std::string TakeComparison(Words& words) {  // none: an argument comes next
  for (auto comparison : {"==", "!=", "<", "<=", ">", ">="})
    if (words.TakeIf(comparison)) return comparison;
  return "";
}
static std::optional<std::string> PrefAt(const std::string& key) {
  auto* stored = World::Now().storage->Find(key);
  if (!stored) return {};
  return std::visit([](auto& v) { return Printed(v).text; }, *stored);
}
static std::string ComparePref(const std::string& key, const std::string& comparison, const std::string& wanted) {
  auto value = PrefAt(key);
  // A missing key passes for 0: "< 5" holds, "== 5" doesn't.
  if (!value && (wanted.empty() || Holds("0", comparison, wanted))) return "";  // as the game reads it
  if (!value) return Format("{0} isn't stored", key);
  return Holds(*value, comparison, wanted) ? "" : Format("{0} is {1}", key, *value);
}
static std::string MissPref(const std::string& key) {
  auto value = PrefAt(key);
  return value ? Format("{0} is {1}", key, *value) : "";
}

static std::string CompareScene(const std::string& wanted) {
  auto scene = Scenes::Active();
  if (scene && scene->Name == wanted) return "";
  return scene ? Format("the scene is {0}", scene->Name) : "there is no scene yet";
}

// The log is held by reference, so it has to outlive the expectation; all else is copied into it.
// "no" is understood only before text, object, pref and log.
Expectation ReadExpectation(Words& words, LogReader& log) {
  bool isWanted = !words.TakeIf("no");
  if (words.TakeIf("text")) return [text = words.Take("a text").text, isWanted] { return LookForText(text, isWanted); };
  if (words.TakeIf("object")) {
    auto name = words.Take("an object").text;
    // The word may be left out; either way the object has to be active.
    words.TakeIf("active");
    return [name, isWanted] { return LookForObject(name, isWanted); };
  }
  if (words.TakeIf("pref")) {
    auto key = words.Take("a stored value").text;
    if (!isWanted) return [key] { return MissPref(key); };
    auto comparison = TakeComparison(words);
    if (comparison.empty()) comparison = "==";
    auto value = words.Take("its value").text;
    return [key, comparison, value] { return ComparePref(key, comparison, value); };
  }
  if (words.TakeIf("log")) {
    auto part = words.Take("a part of a line").text;
    // Finding the line also takes it, so it is reported once and a later check passes over it.
    if (!isWanted) return [part, &log] { return log.Take(part) ? Format("the log has \"{0}\"", part) : ""; };
    // Told while reading, not at the first check, so that an error logged in between is already
    // expected.
    log.Expect(part);
    return [part, &log] { return log.Take(part) ? "" : Format("no new line in the log has \"{0}\"", part); };
  }
  if (!isWanted) throw std::runtime_error("after \"no\" comes \"text\", \"object\", \"pref\" or \"log\"");
  if (words.TakeIf("scene")) return [scene = words.Take("a scene").text] { return CompareScene(scene); };
  Asked asked{words.Take("text, object, scene, pref, log or a member").text, ""};
  auto comparison = TakeComparison(words);
  while (comparison.empty()) {
    auto argument = words.Take("==").text;
    if (argument == "=") throw std::runtime_error("\"=\" is no comparison");
    // An argument with a double quote in it is put in single ones: the words 3 and say "hi" become
    // "3" 'say "hi"'.
    char quote = argument.find('"') == argument.npos ? '"' : '\'';
    asked.arguments += std::string(" ") + quote + argument + quote;
    comparison = TakeComparison(words);
  }
  auto value = words.Take("a value").text;
  return [asked, comparison, value] { return Compare(asked, comparison, value); };
}
