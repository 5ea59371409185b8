/*
 * Reads a table of names, cuts each to at most 17 letters and keeps those that the game's own
 * check accepts. That happens once, at the first call of StupidUsernames(); later calls return the
 * same list.
 */
#include "devtools/server/StupidUsernames.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "foundation/common/Lists.h"
#include "foundation/text/QelUtil.h"

static const Table<std::vector<std::string>> madeUp{"devtools/server/StupidUsernames.json"};

static std::string CutTo(std::size_t letters, const std::string& name) {
  // Bytes of the form 10xxxxxx continue a UTF-8 letter, so the cut never falls inside one: two
  // letters of "née" end after both bytes of the é.
  auto isFirstOfLetter = [](char byte) { return (byte & 0xC0) != 0x80; };
  auto end = name.begin();
  while (end != name.end() && (letters > 0 || !isFirstOfLetter(*end))) letters -= isFirstOfLetter(*end++);
  return {name.begin(), end};
}

static std::vector<std::string> ReadAllowed() {
  constexpr std::size_t longest = 17;
  std::vector<std::string> allowed;
  std::vector<std::string> others;
  for (auto& name : *madeUp) {
    auto cut = CutTo(longest, name);
    if (QelUtil::IsDisplayNameValid(cut)) allowed.push_back(std::move(cut));
    else others.push_back(std::move(cut));
  }
  Log::Info("invalid names: {0}", ToPrettyString(others));
  return allowed;
}
const std::vector<std::string>& StupidUsernames() {
  static const auto names = ReadAllowed();
  return names;
}
