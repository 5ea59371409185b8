// What a player notices of the game's speed: how long it takes to the map, what the frames of real levels cost, how
// much memory is in use. Plays in a window; without a display, in a picture of the same size.
#include <unistd.h>

#include <cstdio>
#include <fstream>

#include "Cost.h"
#include "GameWindow.h"
#include "PlainPhysics.h"
#include "app/scenes/SceneManagement.h"
#include "engine/DateTime.h"
#include "engine/Scenes.h"
#include "engine/data/Bound.h"
#include "engine/interface/Fingers.h"
#include "engine/storage/StorageFile.h"
#include "engine/storage/TemporaryFolder.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/balls/BallManager.h"
#include "level/core/GameStateManager.h"

static constexpr float step = 1 / 60.0f;

static double SecondsSinceProcessBegan() {
  std::ifstream file("/proc/self/stat");
  std::string word;
  for (int i = 0; i < 22; ++i) file >> word;
  return SecondsOn(CLOCK_BOOTTIME) - std::stod(word) / double(sysconf(_SC_CLK_TCK));
}
static int Megabytes() {  // that the process has in memory, libraries too
  std::ifstream file("/proc/self/statm");
  long all = 0, present = 0;
  file >> all >> present;
  return int(present * sysconf(_SC_PAGESIZE) >> 20);
}

class Player {
 public:
  explicit Player(GameWindow& game) : game(game) {
    game.world.draw = [this] {
      if (isDrawn) drawing = MillisecondsOf([&] { this->game.painter.Draw(); });
    };
  }

  // Beside each frame Box2D alone steps the same bodies. The game plays faster than a screen shows it: four frames a
  // second are drawn, and are enough to see what that costs. Only at first all can be, where new pictures may come.
  void Play(float seconds, const char* name = nullptr, int allDrawn = 0) {
    constexpr int round = 15;
    std::vector<double> frames, drawings, plainSteps;
    std::optional<PlainPhysics> plain;
    double longest = 0;
    for (int i = 0; i < int(seconds / step + 0.5f); ++i) {
      isDrawn = i < allDrawn || i % round == 0;
      if (name && i % round == 0) plain.emplace(*game.world.physics);  // balls come and go
      double frame = MillisecondsOf([&] { game.world.Frame(step); });
      if (isDrawn) game.device.Show();
      longest = std::max(longest, frame);
      if (!name) continue;
      double plainStep = MillisecondsOf([&] { plain->Step(step); });
      if (isDrawn) drawings.push_back(drawing);
      if (i < allDrawn || i % round < 3) continue;  // both have yet to find what they need again
      frames.push_back(frame);
      plainSteps.push_back(plainStep);
    }
    if (!name) return;
    double frame = MiddleOf(frames), plainStep = MiddleOf(plainSteps);
    std::printf("%-18s %6.2f %6.2f %6.2f %8.2f %8.1f %8d\n", name, frame, plainStep, frame / plainStep,
                MiddleOf(drawings), longest, Megabytes());
  }

  void OpenLevel(int level) {
    StaticPlayerPref::SetCurrentLevel(level);
    SceneChange change(Format("Level{0}", level));
    change.additive = true;
    Go(change);
  }
  void ReturnToMap() {
    SceneChange change(SceneManagement::Instance->CurrentMapSceneName);
    change.previousScene = "Level";
    Go(change);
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
  void Go(SceneChange change) {
    change.openLoadingScreen = true;
    SceneManagement::Instance->LoadScene(change);
    while (!SceneManagement::Instance->isSceneFocused) Play(step);
  }
  GameWindow& game;
  bool isDrawn = false;
  double drawing = 0;  // the last one's cost
};

static void MeasureStart(GameWindow& game) {
  DeviceClock::Set(DateTime(2026, 3, 5, 9, 0, 0, DateTime::Kind::Utc));  // special days look, and cost, otherwise
  auto& stored = *game.world.storage;
  stored.Set("loadFirstLevel", 1);
  stored.Set("lastOpenedLevel", 39);
  stored.Set("unlockedLevel", 40);
  // Nothing waits on the map but the next level.
  for (auto* known : {"IsFirstSessionGiftGiven", "AutopOpenCampaignPopupBySessionCount",
                      "DisplayedEndlessTreasurePopupOnce", "IsPiggyTutorialShown"})
    stored.Set(known, 1);
  stored.Set("lastDailyRewardTimestamp", "253370764800");
  CallOperation("LocalRemoteConfig.Change dailyEventData \"\"");
  for (auto* server : {"LocalTimeServer", "LocalRemoteConfig", "LocalContentDelivery", "LocalAnalytics"})
    WriteMember(Format("{0}.Delay", server), "0");  // the network's time isn't ours
  WriteMember("LocalContentDelivery.BytesPerSecond", "1000000000");
  std::printf("window after %.2f s\n", SecondsSinceProcessBegan());
  game.Start();
  auto isOnMap = [] { return SceneManagement::Instance && SceneManagement::Instance->isSceneFocused; };
  while (!isOnMap()) game.PlayFrame();
  std::printf("map after %.2f s, %.2f s of them at work\n", SecondsSinceProcessBegan(),
              SecondsOn(CLOCK_THREAD_CPUTIME_ID));
}

static void MeasureLevel(Player& player, int level) {
  auto name = [level](const char* state) { return Format("level {0} {1}", level, state); };
  player.OpenLevel(level);
  player.Play(3, name("filling").c_str());
  player.Play(7);
  player.Play(2, name("at rest").c_str());
  auto isPlaying = [] { return GameStateManager::Instance->CurrentGameState == GameState::Play; };
  for (int taps = 1; taps <= 4 && isPlaying(); ++taps) {
    player.TapLargestGroup();
    player.Play(1.5f, name("popping").c_str(), 45);
  }
  player.ReturnToMap();
}

int main() {
  TemporaryFolder folder;
  bool hasDisplay = getenv("DISPLAY") || getenv("WAYLAND_DISPLAY");
  GameWindow game(folder.path, hasDisplay ? Device::Kind::Window : Device::Kind::Picture);
  MeasureStart(game);
  Player player(game);
  std::printf("\nmilliseconds        frame  Box2D  ratio  drawing  longest   memory (MB)\n");
  player.Play(4, "map");
  for (int level : {1, 12, 30, 40}) MeasureLevel(player, level);
  for (int played = 1; played <= 100; ++played) {
    constexpr int levels = 70;
    player.OpenLevel((played - 1) % levels + 1);
    player.Play(1);
    player.ReturnToMap();
    if (played == 30 || played == 100) player.Play(4, Format("map, {0} levels on", played).c_str());
  }
}
