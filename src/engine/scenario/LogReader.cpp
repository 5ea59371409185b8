#include "engine/scenario/LogReader.h"

#include "engine/world/World.h"

void LogReader::Begin() {
  taken.clear();
  errorsSeen = 0;
}

bool LogReader::Take(const std::string& part) {
  auto& world = World::Now();
  int number = world.logCount - int(world.log.size());
  for (auto& line : world.log) {
    bool isNew = line.find(part) != line.npos && taken.insert(number).second;
    if (isNew) return true;
    ++number;
  }
  return false;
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
