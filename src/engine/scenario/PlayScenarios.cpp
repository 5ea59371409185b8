#include <unistd.h>

#include <csignal>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/scenario/Scenario.h"

// At the end of the frame, so that nothing stays behind; a journey that hangs is given some seconds.
static void EndSoon(int) {
  PlayedGame::isEnding = 1;
  alarm(5);
}

int PlayScenarios(const std::vector<std::string>& files) {
  auto firstScene = Settings<std::string>("firstScene");
  if (firstScene.empty()) throw std::runtime_error("content/settings.json names no firstScene");
  for (int ending : {SIGINT, SIGTERM}) std::signal(ending, &EndSoon);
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
