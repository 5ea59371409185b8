// The game in its window: opens it, and plays a frame whenever one is due.
#pragma once
#include <chrono>

#include "engine/drawing/Painter.h"
#include "engine/world/World.h"

// How long each frame is. A screen's frames are all equally long, but the times at which we learn of them are not:
// small differences are carried over, so that movements stay even.
class Pace {
 public:
  float Next(int framesPerSecond);  // waits until it is due

 private:
  using Clock = std::chrono::steady_clock;
  std::chrono::time_point<Clock, std::chrono::duration<double>> last = Clock::now();
  double due = 0;
};

class GameWindow {
 public:
  explicit GameWindow(const std::string& dataFolder, Device::Kind kind = Device::Kind::Window);
  ~GameWindow();
  void Start();      // loads the first scene
  bool PlayFrame();  // false: the player has closed the window

  Device device;
  World world;
  Painter painter{device};

 private:
  void Tell(const union SDL_Event& event);
  void SetAway(bool away);  // nobody sees the game, so it stands still
  void PlayAway();
  Pace pace;
  bool isAway = false;
  int farewell = 0;  // frames that are left to send what has changed
};
