#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/scenario/Scenario.h"

int PlayScenarios(const std::vector<std::string>& files) {
  auto firstScene = Settings<std::string>("firstScene");
  if (firstScene.empty()) throw std::runtime_error("content/settings.json names no firstScene");
  for (auto& name : files) {
    try {
      Scenario(firstScene).PlayFile(name);
      std::printf("%s: passed\n", name.c_str());
    } catch (const std::exception& e) {
      std::printf("%s:%s\n", name.c_str(), e.what());
      return 1;
    }
  }
  return 0;
}
