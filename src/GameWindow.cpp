/*
 * Opens the device, ties the world, painter and sound to it, and plays one frame for each call of
 * PlayFrame. That call first hands the waiting events to Tell, which may send the game away or
 * bring it back, and then either plays a frame at the length that Pace gives or, while away, one
 * of a limited number of small frames without a picture.
 */
#include "GameWindow.h"

#include <SDL.h>
#include <SDL_image.h>

#include <thread>

#include "engine/Scenes.h"
#include "engine/data/Folders.h"
#include "engine/interface/Fingers.h"
#include "engine/sound/Speaker.h"
#include "foundation/text/DeviceLanguage.h"

float Pace::Next(int framesPerSecond) {
  constexpr double tolerance = 0.004, longest = 0.1;
  double frame = 1.0 / framesPerSecond;
  // Wakes 4 ms early: at 60 frames a second, about 12.7 ms after the last call.
  std::this_thread::sleep_until(last + std::chrono::duration<double>(frame - tolerance));
  auto now = Clock::now();
  due += std::chrono::duration<double>(now - last).count();
  last = now;
  // At 60 frames a second, 18 ms count as 16.7 and the other 1.3 are kept in `due` for the next
  // frame. 50 ms are passed on as they are, 250 ms are cut to 100, and neither leaves a rest. The
  // length has to be worked out before `due` changes.
  double length = std::abs(due - frame) < tolerance ? frame : std::min(due, longest);
  due = std::abs(due - frame) < tolerance ? due - frame : 0;
  return float(length);
}

static Vector2 SizeOfWindow() {  // a phone's shape, as high as there is room
  SDL_Init(SDL_INIT_VIDEO);
  SDL_Rect screen{0, 0, 1080, 1920};
  SDL_GetDisplayUsableBounds(0, &screen);
  // With 1080 usable rows the window gets 972 by 546. If the system gives no bounds, the values
  // set above stand in.
  int height = std::min(1920, screen.h * 9 / 10);
  return {float(height * 9 / 16), float(height)};
}

static Device Open(Device::Kind kind) {
  Vector2 size = kind == Device::Kind::Window ? SizeOfWindow() : Vector2{1080, 1920};
  return Device(kind, int(size.x), int(size.y), "Tumbix");
}

static void SetIcon(SDL_Window* window) {
  constexpr int size = 128;
  auto* file = SDL_RWFromFile((ContentFolder() / "art/icon_app.svg").c_str(), "rb");
  // Without a readable file the window keeps the icon it has. SDL copies the surface, so it can be
  // freed at once.
  auto* icon = file ? IMG_LoadSizedSVG_RW(file, size, size) : nullptr;
  if (icon) SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
  if (file) SDL_RWclose(file);
}

GameWindow::GameWindow(const std::string& dataFolder, Device::Kind kind) : device(Open(kind)), world(dataFolder) {
  if (device.Window()) SetIcon(static_cast<SDL_Window*>(device.Window()));
  Screen::SetSize(device.Size());
  Speaker::Open();
  DeviceLanguage::Instance->AskSystem();
  Random::Seed(std::uint32_t(std::chrono::system_clock::now().time_since_epoch().count()));
  world.draw = [this] { painter.Draw(); };
}
GameWindow::~GameWindow() { Speaker::Close(); }

void GameWindow::Start() { Scenes::Load(Settings<std::string>("firstScene")).Forget(); }

void GameWindow::SetAway(bool away) {
  // The same news can come by more than one event; only a change goes on from here.
  if (std::exchange(isAway, away) == away) return;
  Speaker::SetPaused(away);
  world.Pause(away);
  farewell = 1000;  // 10 seconds: phones give no more
}
void GameWindow::PlayAway() {
  if (farewell == 0) return;
  --farewell;
  world.FrameAway(0.01f);
}

void GameWindow::Tell(const SDL_Event& event) {
  switch (event.type) {
    case SDL_APP_WILLENTERBACKGROUND:
      SetAway(true);
      break;
    case SDL_APP_DIDENTERFOREGROUND:
      SetAway(false);
      break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) SetAway(true);
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) SetAway(false);
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
        // Before the size is read, so that the game learns the new one.
        device.FitWindow();
        Screen::SetSize(device.Size());
      }
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) world.Focus(false);
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) world.Focus(true);
      break;
  }
  world.fingers->Take(event);
}

bool GameWindow::PlayFrame() {
  constexpr int halfASecond = 500;  // then it looks whether the system wants the game to end
  // Without an event to fill, this only waits and leaves what comes to the loop below. An event
  // ends the wait early.
  if (isAway) SDL_WaitEventTimeout(nullptr, farewell > 0 ? 10 : halfASecond);
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) return false;
    Tell(event);
  }
  // Asked after the events, since they may have changed it: who comes back gets a whole frame in
  // the same call.
  if (isAway) {
    PlayAway();
    return true;
  }
  world.Frame(pace.Next(world.frameRate));
  device.Show();
  return true;
}
