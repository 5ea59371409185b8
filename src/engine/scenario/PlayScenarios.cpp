#include <fstream>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/scenario/Scenario.h"

static std::string FirstScene() {
  auto scene = Settings<std::string>("firstScene");
  if (scene.empty()) throw std::runtime_error("content/settings.json names no firstScene");
  return scene;
}

int PlayScenarios(const std::vector<std::string>& files) {
  for (auto& name : files) {
    try {
      std::ifstream file(name);
      if (!file) throw std::runtime_error(" there is no such file");
      std::string text{std::istreambuf_iterator<char>(file), {}};
      Scenario(FirstScene()).Play(text);
      std::printf("%s: passed\n", name.c_str());
    } catch (const std::exception& e) {
      std::printf("%s:%s\n", name.c_str(), e.what());
      return 1;
    }
  }
  return 0;
}
