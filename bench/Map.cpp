// What the map costs the processor: a frame while a finger scrolls through a whole page, below the whole home screen,
// and the loading of a page. The same for the chat of a team in which everybody asks for lives. Everything is made
// ready for the screen, but painted on a tiny one.
#include <cstdio>

#include "Cost.h"
#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/Fingers.h"
#include "engine/scenario/Scenario.h"
#include "engine/world/World.h"
#include "foundation/time/Clock.h"
#include "map/MapCamera.h"
#include "online/backend/NakamaInitializer.h"
#include "online/teams/NakamaFreePlayManager.h"
#include "online/teams/NakamaTeamManager.h"

// Plays the game by script up to its map, then times frames while made-up fingers drag, first over
// a page, later over a team's chat. Scrolling and hearing requests give lists of processor times,
// which Print sorts and sums up. They share the one world that World::Now() gives, so their order
// in main matters: the map has to be there before it is scrolled, and OpenChat has to join a team
// before requests are heard.
static constexpr float frame = 1 / 60.0f;

static double PlayFrame() {
  // Only this is measured; showing the picture below stays out of it.
  double time = MillisecondsOf([] { World::Now().Frame(frame); });
  if (auto screen = Device::Now()) screen->Show();  // else the driver catches up in the middle of another frame
  return time;
}

static std::vector<double> ScrollThroughPage() {
  std::vector<double> times;
  auto& fingers = *World::Now().fingers;
  auto& map = *MapCamera::Instance;
  map.MoveToBottom();
  // Each round drags from y = 1500 to 400, then plays ten frames more for what follows the
  // release. The loop ends once a round has raised the map's position by no more than 1; the start
  // value lets the first round run.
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
  // Adds up what the frames cost until the scene is done, so time spent asleep doesn't count.
  double time = 0;
  while (!scene.IsDone()) time += PlayFrame();
  return time;
}

static void Print(const char* what, std::vector<double> times) {
  // Needs at least one time. Of 360 it takes index 180 as the middle and index 356 as the slowest
  // of a hundred, which leaves three longer ones.
  std::ranges::sort(times);
  std::printf("%s: %d frames, middle %.2f ms, slowest of a hundred %.2f ms, longest %.2f ms\n", what, int(times.size()),
              times[times.size() / 2], times[times.size() * 99 / 100], times.back());
}

// --- the chat
static void OpenChat(Scenario& game) {
  for (auto* step :
       {"call TeamMates.KeepStill true", "tap Bar_Main/Team",
        "until object Popup_LeaderboardDisplayName active within 10", "wait 0.5", "tap Name/Field", "write \"Ann Lee\"",
        "tap Okay/Button", "wait 2", "tap JOIN", "until object Inside/Chat active within 10", "wait 1"})
    game.Do(step);
}

static std::vector<double> HearRequests() {
  std::vector<double> times;
  auto& lives = *NakamaInitializer::Instance->FreePlayManager;
  // The same 60 owners ask in each of three rounds, with no helper, then one, then two: 180
  // messages, of which the last 120 repeat owners that are known already.
  for (int helpers = 0; helpers < 3; ++helpers)
    for (int mate = 0; mate < 60; ++mate) {
      FreePlayRequest request;
      request.time = Clock::UtcNow();
      request.ownerId = Format("mate {0}", mate);
      request.ownerDisplayName = Format("Maximilian {0}", mate);
      // There has to be a current team here, as its pointer is followed without a check.
      request.teamId = NakamaTeamManager::CurrentUserTeam()->Id;
      for (int i = 0; i < helpers; ++i) request.AddHelper(Format("helper {0}", i));
      ApiChannelMessage message;
      message.SenderId = request.ownerId;
      message.Content = ToJson(request);
      // The message goes straight to the handler, without a network. The frame after it is added,
      // so that work which the handler leaves to the frame is counted too.
      double hearing = MillisecondsOf([&] { lives.OnReceivedChannelMessage(message); });
      times.push_back(hearing + PlayFrame());
    }
  return times;
}

static std::vector<double> ScrollChat() {
  std::vector<double> times;
  auto& fingers = *World::Now().fingers;
  // A fixed number of drags, each 900 down, whether or not the list still moves: 12 times 30
  // frames.
  for (int drag = 0; drag < 12; ++drag) {
    Vector2 finger{540, 600};
    fingers.Press(0, finger);
    for (int i = 0; i < 20; ++i) {
      times.push_back(PlayFrame());
      finger.y += 45;
      fingers.Move(0, finger);
    }
    fingers.Release(0, finger);
    for (int i = 0; i < 10; ++i) times.push_back(PlayFrame());
  }
  return times;
}

int main() {
  Scenario game(Settings<std::string>("firstScene"));
  // What is given comes before "start", so that the game finds it when it begins.
  for (auto* pref : {"loadFirstLevel 1", "lastOpenedLevel 12", "unlockedLevel 400", "IsFirstSessionGiftGiven 1",
                     "lastDailyRewardTimestamp \"253370764800\"", "AutopOpenCampaignPopupBySessionCount 1"})
    game.Do(std::string("given pref ") + pref);
  game.Do("given call LocalRemoteConfig.Change MiniGameData '{\"version\":99,\"data\":{}}'");
  game.Do("given call LocalRemoteConfig.Change TeamOpeningLevel 10");
  game.Do("start");
  game.Do("until text PLAY within 15");
  game.Do("wait 0.6");
  game.Do("tap Button_Close");
  game.Do("wait 1");

  // 27 by 48 keeps the shape of 1080 by 1920.
  Device screen(Device::Kind::Picture, 27, 48, "Tumbix");
  Painter painter(screen);
  World::Now().draw = [&] { painter.Draw(); };
  PlayFrame();  // reads the pictures that a loading screen has read ahead for who plays
  Print("scrolling for the first time", ScrollThroughPage());
  Print("scrolling again", ScrollThroughPage());
  for (auto* page : {"Map1", "Map0"}) std::printf("loading %s: %.0f ms\n", page, LoadPage(page));
  OpenChat(game);
  Print("a chat of 60 rows hears of a life", HearRequests());
  Print("scrolling it", ScrollChat());
}
