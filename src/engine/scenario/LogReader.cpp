/*
 * Searches the game's log and gives each line a number that stays the same throughout a run, to
 * know which were taken or seen.
 */
#include "engine/scenario/LogReader.h"

#include <ranges>

#include "engine/world/World.h"

void LogReader::Begin() {
  taken.clear();
  errorsSeen = 0;
}

bool LogReader::Take(const std::string& part) {
  auto& world = World::Now();
  // The number of the oldest line still held: with 120 logged and 100 held it is 20.
  int number = world.logCount - int(world.log.size());
  for (auto& line : world.log) {
    bool isNew = line.find(part) != line.npos && taken.insert(number).second;
    if (isNew) return true;
    ++number;
  }
  return false;
}

std::string LogReader::LatestWarnings() {
  constexpr std::size_t most = 5;
  std::set<std::string> kinds;
  std::string latest;
  for (auto& line : World::Now().warnings | std::views::reverse) {
    auto kind = line;
    std::erase_if(kind, [](char c) { return c >= '0' && c <= '9'; });
    // Without digits, "took 15 ms" and "took 20 ms" are one kind. Going backwards keeps the
    // latest, and putting each in front restores their order.
    if (kinds.size() < most && kinds.insert(kind).second) latest = "\n  warning in the log: " + line + latest;
  }
  return latest;
}

std::string LogReader::NewErrors() {
  auto& world = World::Now();
  std::string news;
  int number = world.errorCount - int(world.errors.size());
  for (auto& line : world.errors) {
    auto isIn = [&](const std::string& part) { return line.find(part) != line.npos; };
    if (number++ >= errorsSeen && std::none_of(expected.begin(), expected.end(), isIn))
      news += "\n  error in the log, for which no \"expect log\" stands here: " + line;
  }
  errorsSeen = world.errorCount;
  return news;
}
