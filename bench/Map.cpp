// What the map costs the processor: a frame while a finger scrolls through a whole page, below the whole home screen,
// and the loading of a page. Everything is made ready for the screen, but painted on a tiny one.
#include <cstdio>

#include "Cost.h"
#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/Fingers.h"
#include "engine/scenario/Scenario.h"
#include "engine/world/World.h"
#include "map/MapCamera.h"

static constexpr float frame = 1 / 60.0f;

static double PlayFrame() {
  return MillisecondsOf([] { World::Now().Frame(frame); });
}

static std::vector<double> ScrollThroughPage() {
  std::vector<double> times;
  auto& fingers = *World::Now().fingers;
  auto& map = *MapCamera::Instance;
  map.MoveToBottom();
  for (float before = -1e6; map.object->Position().y > before + 1;) {
    before = map.object->Position().y;
    Vector2 finger{540, 1500};
    fingers.Press(0, finger);
    for (int i = 0; i < 20; ++i) {
      times.push_back(PlayFrame());
      finger.y -= 55;
      fingers.Move(0, finger);
    }
    fingers.Release(0, finger);
    for (int i = 0; i < 10; ++i) times.push_back(PlayFrame());
  }
  return times;
}

static double LoadPage(const char* page) {
  auto scene = Scenes::Load(page);
  double time = 0;
  while (!scene.IsDone()) time += PlayFrame();
  return time;
}

int main() {
  Scenario game(Settings<std::string>("firstScene"));
  for (auto* pref : {"loadFirstLevel 1", "lastOpenedLevel 12", "unlockedLevel 400", "IsFirstSessionGiftGiven 1",
                     "lastDailyRewardTimestamp \"253370764800\"", "AutopOpenCampaignPopupBySessionCount 1"})
    game.Do(std::string("given pref ") + pref);
  game.Do("given call LocalRemoteConfig.Change MiniGameData '{\"version\":99,\"data\":{}}'");
  game.Do("start");
  game.Do("until text PLAY within 15");
  game.Do("wait 0.6");
  game.Do("tap Button_Close");
  game.Do("wait 1");

  Device screen(Device::Kind::Picture, 27, 48, "Tumbix");
  Painter painter(screen);
  World::Now().draw = [&] { painter.Draw(); };
  for (auto* way : {"for the first time", "again"}) {
    auto times = ScrollThroughPage();
    std::ranges::sort(times);
    std::printf("scrolling %s: %d frames, middle %.2f ms, slowest of a hundred %.2f ms\n", way, int(times.size()),
                times[times.size() / 2], times[times.size() * 99 / 100]);
  }
  for (auto* page : {"Map1", "Map0"}) std::printf("loading %s: %.0f ms\n", page, LoadPage(page));
}
