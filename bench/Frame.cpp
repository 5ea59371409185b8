// How long a frame takes, without drawing: of bare balls and of the game's own with all that they do, beside Box2D
// alone stepping as many in the same bowl. They take turns, so that whatever else the machine does touches all.
#include <cstdio>
#include <new>

#include "Cost.h"
#include "PlainPhysics.h"
#include "engine/Physics.h"
#include "engine/Scenes.h"
#include "engine/storage/TemporaryFolder.h"
#include "engine/world/World.h"
#include "level/balls/BallManager.h"

// Builds a world with a bowl, drops balls into it and times its frames against a bare Box2D world
// that starts from copies of the same bodies. main goes through the numbers of balls and both ways
// to make them; for each pair a new game falls, lands and comes to rest, with a printed line for
// each state. Allocations are counted by replacing the program's operator new, so the count is
// shared by whatever runs between two readings of it.
static long allocations = 0;
[[gnu::noinline]] void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

class Look : public Component {};  // stands for a ball's picture
DESCRIBE(Look)

static constexpr float step = 1 / 60.0f, radius = 0.5f, areaRadius = 0.6f;
static constexpr float bowlWidth = 10, bowlHeight = 60;
// The inner faces lie at y = 0 and at x = -5 and 5: the left wall's middle is at -5.5 and it is 1
// wide, so it ends at -5.
static const Vector2 bowlSides[][2] = {  // middle and size
    {{0, -0.5f}, {bowlWidth + 2, 1}},
    {{-bowlWidth / 2 - 0.5f, bowlHeight / 2}, {1, bowlHeight}},
    {{bowlWidth / 2 + 0.5f, bowlHeight / 2}, {1, bowlHeight}}};

static std::vector<Vector2> Places(int count) {  // rows that don't quite lie above each other
  std::vector<Vector2> places;
  Dice dice(3);
  // Eight to a row, 1.2 apart, which is twice the area's radius. Ball 9 comes to column 1 of row
  // 1, near x = -3, y = 5.2.
  for (int i = 0; i < count; ++i)
    places.push_back({-4.2f + 1.2f * float(i % 8) + dice.Range(-0.05f, 0.05f), 4 + 1.2f * float(i / 8)});
  return places;
}

using MakeBall = void (*)(Vector2 place);

static void MakeBareBall(Vector2 place) {
  auto ball = Object::Create("Ball");
  ball->SetPosition(place);
  ball->Add<Body>();
  ball->Add<CircleCollider>()->Radius = radius;
  auto area = ball->Add<CircleCollider>();
  area->Radius = areaRadius;
  area->IsArea = true;
  Object::Create("Look", ball)->Add<Look>();
}

static void MakeGameBall(Vector2 place) {
  if (!BallManager::Instance) {
    Object::Create("Balls")->Add<BallManager>();
    Template("level/balls/BallTypes").Create();
  }
  static constexpr std::array colors{"Red", "Blue", "Green", "Yellow", "Purple", "Pink"};
  // Range has to leave out its upper end: there are six colours, and index 6 would lie behind the
  // last.
  Template("level/balls/Normal").Create<BallBase>(place)->ChangeToType(colors[Random::Range(0, int(colors.size()))]);
}

class Game {
 public:
  Game(const std::vector<Vector2>& places, MakeBall makeBall) {
    world.step = step;
    world.scenes.push_back(Object::Create("Bench", Scenes::Root()));
    world.activeScene = world.scenes[0];
    for (auto& [middle, size] : bowlSides) {
      auto side = Object::Create("Side");
      side->SetPosition(middle);
      side->Add<BoxCollider>()->Size = size;
    }
    for (auto place : places) makeBall(place);
  }
  void Step() { world.Frame(step); }
  PhysicsWorld& Physics() { return *world.physics; }

 private:
  // Has to stay above the world, which is built from its path and, being declared later, is
  // destroyed before it.
  TemporaryFolder folder;
  World world{folder.path};
};

struct Times {
  double game, plain;  // milliseconds
  long allocations;
};

static Times Measure(Game& game, PlainPhysics& plain, float seconds) {
  // Has to come to at least one, as the allocations are divided by it below.
  int steps = int(seconds / step);
  std::vector<double> ofGame, ofPlain;
  ofGame.reserve(steps);  // so that they don't count as allocations
  ofPlain.reserve(steps);
  long before = allocations;
  for (int i = 0; i < steps; ++i) {
    ofGame.push_back(MillisecondsOf([&] { game.Step(); }));
    ofPlain.push_back(MillisecondsOf([&] { plain.Step(step); }));
  }
  long made = allocations - before;
  // Whole division: 59 allocations in 60 steps show as 0. Those of the bare Box2D are counted in,
  // since both step between the two readings.
  return {MiddleOf(ofGame), MiddleOf(ofPlain), made / steps};
}

static void Print(int balls, const char* kind, const char* state, const Times& times) {
  std::printf("%5d  %-5s %-8s %8.3f %8.3f %8.2f %12ld\n", balls, kind, state, times.game, times.plain,
              times.game / times.plain, times.allocations);
}

static void MeasureFall(int balls, const char* kind, MakeBall makeBall) {
  Game game(Places(balls), makeBall);
  game.Step();  // bodies are made in the first one
  PlainPhysics plain(game.Physics());
  // These times are dropped: the copied world begins without contacts and has to find them first.
  Measure(game, plain, 2 * step);
  Print(balls, kind, "in air", Measure(game, plain, 0.5f));
  Print(balls, kind, "landing", Measure(game, plain, 1.5f));
  Measure(game, plain, 10);
  Print(balls, kind, "at rest", Measure(game, plain, 5));
}

int main() {
  std::printf("milliseconds a frame\nballs  kind  state       frame    Box2D    ratio  allocations\n");
  for (int balls : {60, 120, 250}) {
    MeasureFall(balls, "bare", MakeBareBall);
    MeasureFall(balls, "game", MakeGameBall);
  }
}
