/*
 * Drives a world by hand, in frames of 0.02 s and with a device clock that starts at a set time.
 * Begin makes a world with one scene, Load adds objects to the active scene, and Frames moves time
 * on.
 */
#include "engine/Test.h"

#include "engine/DateTime.h"
#include "engine/Hand.h"
#include "engine/Scenes.h"
#include "engine/data/Bound.h"
#include "engine/data/Builder.h"
#include "engine/data/Templates.h"
#include "engine/world/World.h"

static constexpr float frameLength = 0.02f;

TestWorld::TestWorld() {
  Begin();
  DeviceClock::Set(DateTime(2026, 1, 5, 9, 0, 0, DateTime::Kind::Utc));
}
void TestWorld::Begin() {
  auto* world = new World(dataFolder.path);
  world->step = frameLength;
  // The world's constructor has made it the current one, which Scenes::Root needs.
  world->scenes.push_back(Object::Create("Test", Scenes::Root()));
  world->activeScene = world->scenes[0];
  DeviceClock::SetZone({});
}
TestWorld::~TestWorld() {
  delete &World::Now();
  ForgetDefinedTemplates();
}
// The new world uses the data folder that Quit has just saved to, and the clock takes up the time
// of the old one.
void TestWorld::Restart() {
  auto now = DeviceClock::UtcNow();
  World::Now().Quit();
  delete &World::Now();
  Begin();
  DeviceClock::Set(now);
}

Ref<Object> TestWorld::Load(std::string_view json) {
  Object* o = Builder::Build(json, "test");
  World::Now().Attach(o, Scenes::Active().Get());
  return o;
}
void TestWorld::Define(std::string_view path, std::string_view json) { DefineTemplate(path, json); }

void TestWorld::Frames(int count) {
  while (count--) World::Now().Frame(frameLength);
}
void TestWorld::Tap(Vector2 screen) {
  Hand::Tap(screen);
  Frames(2);
}
// The cast cuts off, so half a frame is added: 49.99 still gives 50 frames.
void TestWorld::Play(float seconds) { Frames(int(seconds / frameLength + 0.5f)); }

std::string TestWorld::Log() const {
  std::string all;
  for (auto& line : World::Now().log) all += line + "\n";
  return all;
}
std::string TestWorld::News() {
  std::string news;
  auto& world = World::Now();
  for (int i = std::max(seen, world.logCount - int(world.log.size())); i < world.logCount; ++i)
    news += world.log[world.log.size() - (world.logCount - i)] + "\n";
  seen = world.logCount;
  return news;
}
std::string TestWorld::Read(std::string_view member) { return ReadMember(member); }
std::string TestWorld::Call(std::string_view operation) { return CallOperation(operation); }
