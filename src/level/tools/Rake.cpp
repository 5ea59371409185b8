// Whirls the coloured balls up and sets them down sorted by colour, on the same places.
#include "app/audio/AudioManager.h"
#include "level/balls/BallManager.h"
#include "level/core/TerrainChecker.h"
#include "level/tools/BallToPositionMove.h"
#include "level/tools/Tool.h"
#include "level/tools/TornadoPacking.h"

// The place in this list is the colour's number. A colour added here needs its number in the order
// array of MovesOf too, or that is filled up with zeros and two colours share one.
static constexpr std::string_view colours[]{"Red", "Blue", "Green", "Yellow", "Purple", "Pink"};

static int ColourOf(const BallBase& ball) {  // below zero: none of them
  auto found = std::ranges::find(colours, ball.SubType);
  return found == std::end(colours) ? -1 : int(found - std::begin(colours));
}

// Nothing in the level moves by itself for as long as this lives, also what comes meanwhile.
class StillField {
 public:
  // The parameter has the member's name and is empty once moved from, hence this-> in the loop.
  explicit StillField(std::vector<Ref<BallBase>> flying) : flying(std::move(flying)) {
    for (auto& ball : this->flying) ball->Hold(BallHold::Flight);
    Physics::SetPaused(true);
    if (auto terrain = TerrainChecker::Instance) terrain->StopColliderCheck();
  }
  // A copy's destructor would let go of the balls and start physics while the first one still
  // lives.
  StillField(const StillField&) = delete;
  // Undoes all three also when the routine is destroyed in mid-flight. Balls that have gone by
  // then are skipped.
  ~StillField() {
    for (auto& ball : flying)
      if (ball) ball->LetGo(BallHold::Flight);
    Physics::SetPaused(false);
    if (auto terrain = TerrainChecker::Instance) terrain->StartColliderCheck();
  }

 private:
  std::vector<Ref<BallBase>> flying;
};

class Rake : public Tool {
  static constexpr float untilLift = 2, untilRest = 1.63f;

  // What holds a ball in its place keeps it there.
  bool CanBeUsedOn(const BallBase& ball) const override {
    using enum BallHold;
    // This decides both which ball can be tapped and which ones fly. MovesOf uses ColourOf as an
    // index, so a ball without one of the colours must not pass.
    return Tool::CanBeUsedOn(ball) && ColourOf(ball) >= 0 && !ball.IsHasLock() &&
           std::ranges::none_of(std::initializer_list<BallHold>{Ice, Honey, Pin, Chain},
                                [&](BallHold hold) { return ball.IsHeldBy(hold); });
  }

  Routine Use(Ref<BallBase> ball) override {
    ToolAnimation whirl(Animation, ball->object->Position());
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::TornadoSound, {.volume = 0.7f});
    co_await Seconds(untilLift);
    // Set before the flight: a rake stopped in the air is spent.
    HasWorked = true;
    co_await Fly();
    co_await Seconds(untilRest);
  }

  Routine Fly() {
    auto balls = FreeBalls();
    auto moves = MovesOf(balls);
    // Must live across every wait of the loop, so that nothing falls or matches while balls are
    // between places.
    StillField still(balls);
    float speed = 1;
    // The speed grows per frame, not per second. With frames of 0.02 seconds the clock reads 0.02,
    // 0.045, 0.075 and so on, and passes 3 after 32 frames, or 0.64 seconds.
    for (float time = 0; time < TornadoMoveMaxTime; time += Time::Delta() * speed, speed += TornadoMoveMultiplier) {
      MoveTo(moves, time / TornadoMoveMaxTime);
      co_await EndOfFrame();
    }
    // The loop ends without having shown the full way, so this sets the balls exactly on their
    // places.
    MoveTo(moves, 1);
  }
  static void MoveTo(const std::vector<BallToPositionMove>& moves, float progress) {
    for (auto& move : moves)
      if (move.Ball) move.Ball->object->SetPosition(move.At(progress));
  }

  std::vector<Ref<BallBase>> FreeBalls() const {
    std::vector<Ref<BallBase>> balls;
    for (auto& [index, ball] : BallManager::Instance->BallsByIndex)
      if (ball && ball->isVisible && !ball->isDestroyed && CanBeUsedOn(*ball)) balls.push_back(ball);
    return balls;
  }

  std::vector<BallToPositionMove> MovesOf(const std::vector<Ref<BallBase>>& balls) const {
    std::array<int, std::size(colours)> order{0, 1, 2, 3, 4, 5};  // another one each time
    Random::Shuffle(order);

    // Only neighbours that fly too are linked, so a patch can't spread across a ball that stays.
    std::map<int, int> numbers;  // of balls, by their index
    for (int i = 0; i < int(balls.size()); ++i) numbers[balls[i]->Index] = i;
    std::vector<TornadoPacking::Place> places(balls.size());
    for (std::size_t i = 0; i < balls.size(); ++i) {
      // The shuffled number decides which colour is packed first. If order begins with 4, Red
      // counts as colour 4 this time.
      places[i].colour = order[ColourOf(*balls[i])];
      for (auto& [index, neighbour] : balls[i]->Neighboors)
        if (auto number = numbers.find(index); number != numbers.end()) places[i].neighbours.push_back(number->second);
    }
    auto from = TornadoPacking::SharedOut(places, TornadoPackingRandomAmount);
    std::vector<BallToPositionMove> moves;
    // The ball numbered from[i] goes to where ball i is now. All targets are read here, before any
    // ball has moved.
    for (std::size_t i = 0; i < balls.size(); ++i) moves.emplace_back(balls[from[i]], balls[i]->object->Position());
    return moves;
  }

 public:
  Rake() : Tool(Boosters::Rake) {}
  float TornadoMoveMaxTime = 3;         // of a clock that runs ever faster
  float TornadoMoveMultiplier = 0.25f;  // so much each frame
  int TornadoPackingRandomAmount = 20;  // see TornadoPacking
};
DESCRIBE(Rake, TornadoMoveMaxTime, TornadoMoveMultiplier, TornadoPackingRandomAmount)
