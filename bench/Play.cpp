// What a player notices of the game's speed: how long the start takes, what the frames of real levels cost, how much
// memory is in use. Plays in a window, or without a display in a picture.
#include <time.h>

#include <cstdio>
#include <fstream>

#include "GameWindow.h"
#include "PlainPhysics.h"
#include "app/scenes/SceneManagement.h"
#include "engine/interface/Fingers.h"
#include "engine/Scenes.h"
#include "engine/storage/StorageFile.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/BallManager.h"
#include "level/core/GameStateManager.h"

static constexpr float step = 1 / 60.0f;

static double Now(clockid_t clock) {
  timespec time;
  clock_gettime(clock, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}
template <class F> static double MillisecondsOf(F work) {  // of this thread: other programs don't count
  double start = Now(CLOCK_THREAD_CPUTIME_ID);
  work();
  return (Now(CLOCK_THREAD_CPUTIME_ID) - start) * 1000;
}

static double SecondsSinceProcessBegan() {
  std::ifstream file("/proc/self/stat");
  std::string word;
  for (int i = 0; i < 22; ++i) file >> word;
  return Now(CLOCK_BOOTTIME) - std::stod(word) / double(sysconf(_SC_CLK_TCK));
}

static int Megabytes() {  // that are in memory now, those shared with other programs too
  std::ifstream file("/proc/self/statm");
  long all = 0, resident = 0;
  file >> all >> resident;
  return int(resident * sysconf(_SC_PAGESIZE) >> 20);
}

class Costs {  // of frames, in milliseconds
 public:
  void Add(double cost) { all.push_back(cost); }
  double Middle() const { return At(0.5); }
  double Longest() const { return At(1); }

 private:
  double At(double part) const {
    auto sorted = all;
    std::sort(sorted.begin(), sorted.end());
    return sorted.empty() ? 0 : sorted[std::size_t(part * double(sorted.size() - 1))];
  }
  std::vector<double> all;
};

class Player {
 public:
  explicit Player(GameWindow& game) : game(game) {
    game.world.draw = [&game, this] {
      if (game.world.frame % 10 == 0) drawing = MillisecondsOf([&] { game.painter.Draw(); });
    };
  }

  // As fast as the machine can. Beside each frame Box2D alone steps the same bodies.
  void Play(const char* what, float seconds) {
    Costs frames, plainSteps, drawings;
    std::optional<PlainPhysics> plain;
    for (int i = 0; i < int(seconds / step); ++i) {
      if (i % 30 == 0) plain.emplace(*game.world.physics);  // what has come and gone since
      drawing = 0;
      double frame = MillisecondsOf([&] { game.world.Frame(step); });
      if (drawing) game.device.Show();
      World::WaitBeside(1);
      double plainStep = MillisecondsOf([&] { plain->Step(step); });
      longest = std::max(longest, frame);
      if (i % 30 < 2) continue;  // its first steps find all contacts
      frames.Add(frame - drawing), plainSteps.Add(plainStep);
      if (drawing) drawings.Add(drawing);
    }
    if (what)
      std::printf("  %-10s %7.0f %7.0f %7.2f %9.0f %9.1f\n", what, frames.Middle() * 1000, plainSteps.Middle() * 1000,
                  frames.Middle() / plainSteps.Middle(), drawings.Middle() * 1000, std::exchange(longest, 0));
  }
  void WaitForScene() {
    while (SceneManagement::Instance->isSceneFocused) Play(nullptr, step);
    while (!SceneManagement::Instance->isSceneFocused) Play(nullptr, step);
  }

  void OpenLevel(int level) {
    StaticPlayerPref::SetCurrentLevel(level);
    SceneChange change(Format("Level{0}", level));
    change.openLoadingScreen = change.additive = true;
    SceneManagement::Instance->LoadScene(change);
    WaitForScene();
  }
  void LeaveLevel(int level) {
    SceneChange change(SceneManagement::Instance->CurrentMapSceneName);
    change.openLoadingScreen = true;
    change.previousScene = Format("Level{0}", level);
    SceneManagement::Instance->LoadScene(change);
    WaitForScene();
  }
  void TapLargestGroup() {
    auto& balls = *BallManager::Instance;
    std::vector<Ref<BallBase>> largest;
    for (auto& [index, ball] : balls.BallsByIndex) {
      if (ball->isChecked || !ball->isVisible || ball->MainType != "Normal") continue;
      auto group = balls.GetAllSimilarBallsWithSameSubType(ball);
      if (group.size() > largest.size()) largest = group;
    }
    balls.TurnBallsIsCheckedTrueToFalse();
    if (largest.empty()) return;
    Vector2 place = Scenes::Find("Game camera")->Get<Camera>()->ToScreen(largest[0]->object->Position());
    game.world.fingers->Press(0, place);
    game.world.fingers->Release(0, place);
  }

 private:
  GameWindow& game;
  double drawing = 0, longest = 0;
};

static void MeasureLevel(Player& player, int level) {
  std::printf("level %d\n", level);
  player.OpenLevel(level);
  player.Play("filling", 3);
  player.Play(nullptr, 7);
  player.Play("at rest", 2);
  for (int taps = 0; taps < 6 && GameStateManager::Instance->CurrentGameState == GameState::Play; ++taps) {
    player.TapLargestGroup();
    player.Play("popping", 1.5f);
  }
  std::printf("  memory %d MB\n", Megabytes());
  player.LeaveLevel(level);
}

int main() {
  auto folder = std::filesystem::path("/tmp/speed-bench");
  bool hasDisplay = getenv("DISPLAY") || getenv("WAYLAND_DISPLAY");
  {
    GameWindow game(folder, hasDisplay ? Device::Kind::Window : Device::Kind::Picture);
    game.world.storage->Set("loadFirstLevel", 1);
    game.world.storage->Set("lastOpenedLevel", 39);
    game.world.storage->Set("unlockedLevel", 40);
    std::printf("window after %.2f s\n", SecondsSinceProcessBegan());
    game.Start();
    auto isOnMap = [] { return SceneManagement::Instance && SceneManagement::Instance->isSceneFocused; };
    int n = 0;
    double cpu0 = Now(CLOCK_PROCESS_CPUTIME_ID), t0 = Now(CLOCK_THREAD_CPUTIME_ID);
    std::string lastScene;
    while (!isOnMap()) {
      ++n;
      double a = Now(CLOCK_THREAD_CPUTIME_ID), w = SecondsSinceProcessBegan();
      game.PlayFrame();
      double b = Now(CLOCK_THREAD_CPUTIME_ID), v = SecondsSinceProcessBegan();
      static int seen = 0; for (; seen < game.world.logCount; ++seen) std::printf("   %.3f %s\n", game.world.time, game.world.log[game.world.log.size() - (game.world.logCount - seen)].c_str());
      std::printf("%d t=%.2f cpu %.1f wall %.1f  game %.3f %s\n", n, v, (b - a) * 1000, (v - w) * 1000, game.world.time, SceneManagement::CurrentSceneName().c_str());
    }
    std::printf("%d frames, game time %.2f, thread cpu %.2f, process cpu %.2f\n", n, game.world.time, Now(CLOCK_THREAD_CPUTIME_ID) - t0, Now(CLOCK_PROCESS_CPUTIME_ID) - cpu0);
    std::printf("map after %.2f s\n", SecondsSinceProcessBegan());

    if (getenv("STARTONLY")) { game.world.Quit(); return 0; }
    Player player(game);
    player.Play("map", 4);
    std::printf("  memory %d MB\n", Megabytes());
    std::printf("microseconds       frame   Box2D   ratio   drawing   longest (ms)\n");
    for (int level : {1, 12, 30, 40}) MeasureLevel(player, level);
    player.Play("map", 4);
    for (int level = 1; level <= 30; ++level) {
      player.OpenLevel(level);
      player.Play(nullptr, 2);
      player.LeaveLevel(level);
      std::printf("after %d more levels: %d MB\n", level, Megabytes());
    }
  }
  std::filesystem::remove_all(folder);
}
