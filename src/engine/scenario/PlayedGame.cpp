/*
 * Runs the game frame by frame and plays the part of the device around it: data folders, clock and
 * screen. AtStart and StoreAtStart only note what the next Start uses up; Start ends the old
 * world, makes a new one and loads the first scene. Quit and Kill both go through Close, which
 * keeps the time for the next run. Without a first scene no folder is made and Play does nothing.
 */
#include "engine/scenario/PlayedGame.h"

#include <chrono>
#include <cstdio>

#include "engine/Given.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/Storage.h"
#include "engine/data/Folders.h"
#include "engine/drawing/Painter.h"
#include "engine/sound/MixingDesk.h"
#include "engine/storage/StorageFile.h"
#include "engine/world/World.h"

static constexpr float frameLength = 1 / 60.0f;

PlayedGame::PlayedGame(std::string scene) : isOurs(!scene.empty()), firstScene(std::move(scene)) {
  if (isOurs) devices[onDevice] = std::make_unique<TemporaryFolder>();
}
PlayedGame::~PlayedGame() = default;

void PlayedGame::AtStart(std::string name, Function<void()> change) {
  changes.push_back({std::move(name), std::move(change)});
}
void PlayedGame::StoreAtStart(std::filesystem::path folder) { toStore = std::move(folder); }
void PlayedGame::Start() {
  // The old world has to end first, since its folder may be replaced next.
  Quit();
  if (auto from = std::exchange(toStore, {}); !from.empty()) {
    std::filesystem::remove_all(DataFolder());
    std::filesystem::copy(from, DataFolder(), std::filesystem::copy_options::recursive);
  }
  world = std::make_unique<World>(DataFolder());
  log.Begin();
  DeviceClock::SetZone({});
  DeviceClock::Set(clock);
  Random::Seed(1);
  // Taken out before they are made, so that the next Start doesn't repeat them, even if one fails.
  // They need the new world, clock and seed from above.
  auto given = std::exchange(changes, {});
  for (auto& [name, make] : given) {
    try {
      make();
    } catch (const std::exception& e) {
      throw std::runtime_error(Format("given {0}: {1}", name, e.what()));
    }
  }
  world->storage->Save();  // it was there before, even if the game is killed at once
  Scenes::Load(firstScene).Forget();
}
void PlayedGame::Quit() {
  if (!world) return;
  world->Quit();
  Close();
}
void PlayedGame::Kill() {
  world->storage->Save();  // what steps have called since the last frame is part of it
  world->storage->folder.Close();
  Close();
}
void PlayedGame::GoOnWith(std::string name) {
  Quit();
  // Noted before onDevice changes, as DataFolder depends on it. Going on with the same device
  // raises nothing.
  auto before = DataFolder();
  onDevice = std::move(name);
  auto& folder = devices[onDevice];
  if (!folder) folder = std::make_unique<TemporaryFolder>();
  if (before != DataFolder()) Given::Device.Raise(before, DataFolder());
}
void PlayedGame::Close() {
  clock = DeviceClock::UtcNow();
  world.reset();
}

void PlayedGame::Play(int frames) {
  if (!isOurs) return;
  // Counts down to exactly 0, so frames must not be negative.
  while (frames--) {
    world->Frame(frameLength);
    WaitForAnswers();
    if (isEnding) throw std::runtime_error("somebody has ended the journey");
  }
}

// An answer from this machine comes before the next frame, however busy the machine is. One that takes longer takes its
// time in the game too.
void PlayedGame::WaitForAnswers() {
  constexpr double patience = 2;
  auto begin = std::chrono::steady_clock::now();
  // The two seconds are shared by successive waits: after 1.5 only 0.5 are left. Once they are
  // used up, each frame waits 1/60 s at most, until all answers have come and the count starts
  // again.
  bool haveAllCome = World::WaitBeside(std::max<double>(patience - waited, frameLength));
  waited += std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  if (haveAllCome) waited = 0;
}

void PlayedGame::SetClock(DateTime utc) {
  clock = utc;
  if (World::IsThere()) DeviceClock::Set(utc);
}
void PlayedGame::AdvanceClock(TimeSpan span) {
  if (World::IsThere()) DeviceClock::Advance(span);
  else clock = clock + span;
}
void PlayedGame::Leave(TimeSpan span) {
  world->Focus(false);
  world->Pause(true);
  constexpr double farewell = 10;  // seconds: phones give no more
  // A span of 3 s gives about 180 frames away, one of an hour only the 600 or so of ten seconds.
  // The clock is then passed the whole span.
  for (double left = std::min(span.TotalSeconds(), farewell); left > 0; left -= frameLength) {
    world->FrameAway(frameLength);
    WaitForAnswers();
  }
  DeviceClock::Pass(span);
  world->Pause(false);
  world->Focus(true);
}

void PlayedGame::SetScreen(Vector2 pixels) {
  // The old device goes first; assigning alone would make the new one while the old still exists.
  device.reset();
  device = std::make_unique<Device>(Device::Kind::Picture, int(pixels.x), int(pixels.y), "Tumbix");
  Screen::SetSize(pixels);
}
// A phone lets the game write only where it keeps its data.
std::filesystem::path PlayedGame::Shot(const std::string& name) const {
  // Only the last part of the name is used: "a/b.png" ends up as "b.png" in "shots".
  return (isOurs ? BuiltFolder() : std::filesystem::path(Files::Folder())) / "shots" /
         std::filesystem::path(name).filename();
}
void PlayedGame::Record(const std::string& name) { World::Now().sound->Record(Shot(name)); }
void PlayedGame::TakePicture(const std::string& name) {
  auto file = Shot(name);
  std::filesystem::create_directories(file.parent_path());
  // Our own game has no window, so its picture is drawn here, at 1080 by 1920 unless SetScreen has
  // chosen a size. A game that runs already must have a device of its own.
  if (isOurs) {
    if (!device) device = std::make_unique<Device>(Device::Kind::Picture, 1080, 1920, "Tumbix");
    Painter(*device).Draw();
  }
  if (!Device::Now()) throw std::runtime_error("there is no screen to take a picture of");
  Device::Now()->Save(file);
  Log::Info("Picture: {0}", file.string());
  if (isOurs) std::printf("picture: %s\n", std::filesystem::proximate(file).c_str());
}
