// The program: the game in its window, or the job that the command line asks for.
#include <SDL.h>

#include <cstdio>

#include "GameWindow.h"
#include "engine/data/Check.h"
#include "engine/scenario/Scenario.h"

static int CheckAllContent() {
  World world(std::filesystem::temp_directory_path() / "tumbix-check");
  auto faults = CheckContent();
  for (auto& fault : faults) std::printf("%s\n", fault.c_str());
  std::printf("content: %d faults\n", int(faults.size()));
  return faults.empty() ? 0 : 1;
}

static int PlayInWindow() {
  char* folder = SDL_GetPrefPath("", "tumbix");
  GameWindow game(folder);
  SDL_free(folder);
  game.world.printsLog = true;
  game.Start();
  while (game.PlayFrame()) {
  }
  game.world.Quit();
  return 0;
}

int main(int count, char** words) {
  std::vector<std::string> arguments(words + 1, words + count);
  try {
    if (arguments.empty()) return PlayInWindow();
    std::string job = arguments[0];
    arguments.erase(arguments.begin());
    if (job == "--check-content") return CheckAllContent();
    if (job == "--scenario" && !arguments.empty()) return PlayScenarios(arguments);
    std::printf(
        "tumbix                     plays in a window\n"
        "tumbix --scenario FILE...  plays journeys without one\n"
        "tumbix --check-content     looks for faults in content/\n");
    return 2;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
  }
}
