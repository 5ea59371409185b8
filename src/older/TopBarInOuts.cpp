// How goals fly to the top bar in a level of the older kind: one after the other, and faster when many are on their way
// to the same place.
#include "classic/BallTypeData.h"
#include "level/core/TickBase.h"
#include "level/goals/GoalTurn.h"
#include "level/hud/GameUIManager.h"

class TopBarInOuts : public SceneSingleton<TopBarInOuts> {
 public:
  std::shared_ptr<GoalTurn> Announce(int index, const MissionEntry& goal);
  bool IsAnyUnderWay() {
    return std::ranges::any_of(flights, [](auto& toSlot) { return !Live(toSlot).empty(); });
  }

  int TopBarInOutSpeedUpMinLimit = 4, TopBarInOutSpeedUpMaxLimit = 10;  // flights from which on others hurry
  float TopBarInOutStartDelayTimeBase = 0, TopBarInOutStartDelayTimeIncreaseAmount = 0.06f;  // seconds

 private:
  using Flights = std::vector<std::weak_ptr<GoalTurn>>;
  static Flights& Live(Flights& toSlot) {
    std::erase_if(toSlot, [](auto& flight) { return flight.expired(); });
    return toSlot;
  }
  std::array<Flights, 3> flights;  // by the places of the top bar
};
DESCRIBE(TopBarInOuts, TopBarInOutSpeedUpMinLimit, TopBarInOutSpeedUpMaxLimit, TopBarInOutStartDelayTimeBase,
         TopBarInOutStartDelayTimeIncreaseAmount)

static std::vector<GameAudioNames> SoundsOf(const MissionEntry& goal) {
  using enum GameAudioNames;
  static const std::vector<std::string> soft{"Tomato", "Coconut", "Melon", "WaterMelon"};
  bool isGoalBall = goal.MainType.starts_with("Mission");
  bool isCrisp = goal.SubType == "Cabbage" || goal.SubType.starts_with("BellPepper");
  return {!isGoalBall                              ? TopBarTargetInOut
          : isCrisp                                ? CollectObjectCabbageExplosionSound
          : std::ranges::count(soft, goal.SubType) ? CollectObjectTomatoExplosionSound
                                                   : CollectObjectsExplosionSound};
}

std::shared_ptr<GoalTurn> TopBarInOuts::Announce(int index, const MissionEntry& goal) {
  auto turn = std::make_shared<GoalTurn>();
  turn->landing = SoundsOf(goal);
  if (index < 0 || index >= int(flights.size())) return turn;
  auto& others = Live(flights[std::size_t(index)]);
  int count = int(others.size());
  auto last = others.empty() ? nullptr : others.back().lock();
  others.push_back(turn);

  float each = TopBarInOutStartDelayTimeIncreaseAmount;
  bool hurries = count >= TopBarInOutSpeedUpMinLimit;
  if (hurries) each -= each / float(TopBarInOutSpeedUpMaxLimit);
  if (!hurries || (count < TopBarInOutSpeedUpMaxLimit && last && last->isWaiting))
    turn->delay = TopBarInOutStartDelayTimeBase + each * float(count + 1);
  else turn->speed = 0.5f;
  return turn;
}

static auto turnOf = GoalTurn::Of.Always([](int index, MissionEntry goal) -> std::shared_ptr<GoalTurn> {
  auto older = TopBarInOuts::Instance;
  return older ? older->Announce(index, goal) : nullptr;
});

// Nothing can be pressed: a window that closes in a lost level leads to the offer, which is still to come.
class ButtonsRest {
 public:
  ButtonsRest() {
    if (hud) hud->DeactivateActiveButtons();
  }
  ~ButtonsRest() {
    if (hud) hud->ActivateDeactiveButtons();
  }
  ButtonsRest(const ButtonsRest&) = delete;

 private:
  Ref<GameUIManager> hud = GameUIManager::Instance;
};

// And then for a moment: the last goal may still be met.
class TickWaitForTopBarInOuts : public TickBase {
  Routine Tick() override {
    ButtonsRest meanwhile;
    while (TopBarInOuts::Instance && TopBarInOuts::Instance->IsAnyUnderWay()) co_await EndOfFrame();
    co_await Seconds(2);
  }
};
DESCRIBE(TickWaitForTopBarInOuts)
