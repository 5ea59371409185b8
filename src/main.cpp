// The program: the game in its window, or the job that the command line asks for.
#include <SDL.h>

#include <chrono>
#include <cstdio>
#include <thread>

#include "engine/Scenes.h"
#include "engine/data/Check.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/Fingers.h"
#include "engine/scenario/Scenario.h"
#include "engine/sound/Speaker.h"
#include "engine/world/World.h"
#include "foundation/text/DeviceLanguage.h"

static int CheckAllContent() {
  World world(std::filesystem::temp_directory_path() / "tumbix-check");
  auto faults = CheckContent();
  for (auto& fault : faults) std::printf("%s\n", fault.c_str());
  std::printf("content: %d faults\n", int(faults.size()));
  return faults.empty() ? 0 : 1;
}

// How long each frame is. A screen's frames are all equally long, but the times at which we learn of them are not:
// small differences are carried over, so that movements stay even.
class Pace {
 public:
  float Next(int framesPerSecond) {
    double frame = 1.0 / framesPerSecond;
    std::this_thread::sleep_until(last + std::chrono::duration<double>(frame - tolerance));
    auto now = Clock::now();
    due += std::chrono::duration<double>(now - last).count();
    last = now;
    double length = std::abs(due - frame) < tolerance ? frame : std::min(due, longest);
    due = std::abs(due - frame) < tolerance ? due - frame : 0;
    return float(length);
  }

 private:
  using Clock = std::chrono::steady_clock;
  static constexpr double tolerance = 0.004, longest = 0.1;
  std::chrono::time_point<Clock, std::chrono::duration<double>> last = Clock::now();
  double due = 0;
};

static void Tell(World& world, const SDL_Event& event) {
  switch (event.type) {
    case SDL_APP_WILLENTERBACKGROUND:
      Speaker::SetPaused(true);
      world.Pause(true);
      break;
    case SDL_APP_DIDENTERFOREGROUND:
      Speaker::SetPaused(false);
      world.Pause(false);
      break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Speaker::SetPaused(true);
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) Speaker::SetPaused(false);
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) world.Focus(false);
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) world.Focus(true);
      break;
  }
  world.fingers->Take(event);
}

static int PlayInWindow() {
  SDL_Init(SDL_INIT_VIDEO);
  SDL_Rect screen{0, 0, 1080, 1920};
  SDL_GetDisplayUsableBounds(0, &screen);
  int height = std::min(1920, screen.h * 9 / 10);
  Device device(Device::Kind::Window, height * 9 / 16, height, "Tumbix");

  char* folder = SDL_GetPrefPath("", "tumbix");
  World world(folder);
  SDL_free(folder);
  world.printsLog = true;
  Screen::SetSize(device.Size());
  Speaker::Open();
  DeviceLanguage::Instance->AskSystem();
  Random::Seed(std::uint32_t(std::chrono::system_clock::now().time_since_epoch().count()));
  Painter painter(device);
  world.draw = [&] { painter.Draw(); };
  Scenes::Load(Settings<std::string>("firstScene")).Forget();

  Pace pace;
  for (bool isPlaying = true; isPlaying;) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
      if (event.type == SDL_QUIT) isPlaying = false;
      else Tell(world, event);
    }
    world.Frame(pace.Next(world.frameRate));
    device.Show();
  }
  world.Quit();
  Speaker::Close();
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
