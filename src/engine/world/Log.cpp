/*
 * Writes lines to the world's log, with warnings and errors also in lists of their own, and puts
 * values into texts. Lists drop their oldest line beyond the limit, while the counts go on.
 * Without a world, lines go only to stderr.
 */
#include "engine/Log.h"

#include <charconv>
#include <cstdio>

#include "engine/world/World.h"

void Log::Write(char level, const std::string& line) {
  if (!World::IsThere() || World::printsLog) std::fprintf(stderr, "%c %s\n", level, line.c_str());
  if (!World::IsThere()) return;
  constexpr std::size_t most = 10'000;
  auto& world = World::Now();
  auto keep = [&](std::deque<std::string>& lines) {
    lines.push_back(line);
    if (lines.size() > most) lines.pop_front();
  };
  keep(world.log);
  ++world.logCount;
  if (level == 'W') keep(world.warnings);
  if (level != 'E') return;
  keep(world.errors);
  ++world.errorCount;
}

std::string Printed::Shortest(float n) {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, n).ptr};
}
std::string Printed::Shortest(double n) {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, n).ptr};
}

std::string FormatAll(std::string_view text, std::initializer_list<Printed> values) {
  std::string out;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // Only one digit is read, so {10} stays as it is. A character below '0' wraps round to a huge
    // number and fails the next test, like a number without a value.
    std::size_t number = i + 2 < text.size() && text[i] == '{' && text[i + 2] == '}' ? text[i + 1] - '0' : ~0u;
    if (number < values.size()) {
      out += values.begin()[number].text;
      i += 2;
    } else {
      out += text[i];
    }
  }
  return out;
}
