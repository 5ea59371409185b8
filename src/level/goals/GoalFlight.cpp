// What was collected flies from the field to its goal in the top bar, in the world of the interface.
#include "app/audio/AudioManager.h"
#include "app/flyins/BentPath.h"
#include "app/flyins/FlyingIcon.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "classic/PrefabReferencesManager.h"
#include "engine/DateTime.h"
#include "engine/Interface.h"
#include "level/balls/ShowBriefly.h"
#include "level/goals/GoalTurn.h"
#include "level/goals/MissionsManager.h"
#include "level/goals/MissionsUIManager.h"
#include "level/view/UIAndWorldCameraPosExchanger.h"

using Exchanger = UIAndWorldCameraPosExchanger;

// Leave is called once, then Step for as long as it is under way, then Land, which destroys the
// icon. The turn is shared with whoever handed it out, so they can see in isWaiting that the
// picture has set off.
class GoalFlight : public FlyingIcon {  // one picture on its way
 public:
  GoalFlight(Sprite picture, Vector2 start, std::shared_ptr<GoalTurn> turn)
      : FlyingIcon(Templates()->GamePlayInOutPrefab, picture, start), turn(std::move(turn)) {}

  void Leave(Vector2 from, Vector2 to, Curve::Key bend, float endSize) {
    turn->isWaiting = false;
    SetOff(from, to, bend, endSize);
    Hurry(turn->speed);
  }
  void RiseAboveBars() { icon->Get<Group>()->Layer = "Top"; }
  void Step() {
    FlyingIcon::Step();
    // Asked at each step, so a picture hidden by a window comes back if the window closes during
    // the flight.
    icon->SetActive(!IsBehindWindow());
  }
  void Land() {
    // The sounds are heard even when a window hides the landing; only the particles are left out.
    // They need the icon's position, so the icon is destroyed last.
    for (auto sound : turn->landing) AudioManager::Instance->PlaySoundOneShot(sound);
    if (!IsBehindWindow()) ShowBriefly(Templates()->GamePlayInOutExplosionParticlePrefab, icon->Position());
    icon->Destroy();
  }

 private:
  static bool IsBehindWindow() {  // it flies above all else
    auto windows = WindowManager::Instance;
    return windows && windows->activeWindow;
  }
  static Ref<PrefabReferencesManager> Templates() { return PrefabReferencesManager::Instance; }
  std::shared_ptr<GoalTurn> turn;
};

// Balls that haven't fallen in yet.
static bool IsBehindTopBar(Vector2 place) {
  auto windows = WindowManager::Instance;
  auto bar = windows && windows->topBar ? windows->topBar->Get<Frame>() : Ref<Frame>();
  // Compares with the lower edge of the bar. Without windows or a bar nothing counts as behind it.
  return bar && place.y > bar->object->ToWorld(bar->Area().min).y;
}

static Routine FlyStraight(GoalFlight flight, Vector2 from, Vector2 to) {
  if (!IsBehindTopBar(from)) flight.RiseAboveBars();  // the others leave goals and coins in sight
  flight.Leave(from, to, {0.5f, MiddleOfBentPath(from, to, {0.1f, 0.1f})}, 0.5f);
  while (flight.IsUnderWay()) {
    flight.Step();
    co_await EndOfFrame();
  }
  flight.Place();
  flight.Land();
}

static void SoundOfLastAnimal() {
  static constexpr GameAudioNames sounds[]{GameAudioNames::LineCollectInOutAnimation,
                                           GameAudioNames::LineCollectInOutAnimation_2,
                                           GameAudioNames::LineCollectInOutAnimation_3};
  // Dice of its own, so that balls fall in the same way whatever is heard.
  Dice dice(std::uint32_t(DeviceClock::UtcNow().UnixSeconds()));
  AudioManager::Instance->PlaySoundOneShot(sounds[dice.Range(0, int(std::size(sounds)))]);
}

// It grows on its way to the middle, and once more there.
Routine MissionsManager::FlyByTheMiddle(GoalFlight flight, Vector2 from, Vector2 to) {
  SoundOfLastAnimal();
  flight.RiseAboveBars();
  Vector2 middle = Exchanger::FindCenterOfScreen(Exchanger::GetUICamera());
  flight.Leave(from, middle, {0.5f, MiddleOfBentPath(from, middle, {0.1f, 0.1f})}, 0.5f);
  // Counts on through both legs, so the second one doesn't begin its rhythm at 0.
  int steps = 0;
  flight.KeepSize(true);
  flight.SetSize(1.5f * flight.Size());
  while (flight.IsUnderWay()) {
    flight.Step();
    flight.SetSize(flight.Size() + 0.02f);
    // Each step that is a multiple of the speed goes on without waiting for a frame. At a speed of
    // 3, steps 1 and 2 each end a frame and step 3 runs straight into step 4: three steps in two
    // frames. A speed of 1 would take the whole leg within one frame, while 0 gives NaN, which
    // isn't 0, and so a frame for each step.
    if (std::fmod(float(++steps), lineCollectInOutFirstSpeed) != 0) co_await EndOfFrame();
  }
  // The target is fixed once, from the size at the start: from 2 it grows to 3 in about ten
  // frames.
  for (float grown = 1.5f * flight.Size(); flight.Size() < grown;) {
    flight.SetSize(flight.Size() + 0.1f);
    co_await EndOfFrame();
  }

  flight.KeepSize(false);
  float bend = Distance(middle, to) * 0.1f;
  // lastAngledVectorRange is the chance of bending to the other side: at 0.3 about three flights
  // in ten do.
  if (Random::Range(0.0f, 1.0f) <= lastAngledVectorRange) bend = -bend;
  flight.SetOff(middle, to, {lastAngledVectorCurveRange, bend}, topBarInoutEndSize);
  while (flight.IsUnderWay()) {
    flight.Step();
    // The same rhythm as on the first leg, in whole numbers. The lower bound of 1 keeps a speed of
    // 0 from dividing by zero; at 1 the leg is over without a wait.
    if (++steps % std::max(1, lineCollectInOutLastSpeed) != 0) co_await EndOfFrame();
  }
  flight.Land();
}

// What pops together sets off in a row.
std::shared_ptr<GoalTurn> MissionsManager::NextTurn(int index) {
  static constexpr float apart = 0.04f;
  auto& next = flights[index].next;
  auto turn = std::make_shared<GoalTurn>();
  // At time 10 with next at 8 the delay is -2, which means at once, and next becomes 10.04. A
  // second picture at the same moment waits 0.04 seconds and moves next to 10.08. Taking the later
  // of next and now keeps an idle goal from saving up free places in the past.
  turn->delay = float(next - Time::Now());
  next = std::max(next, Time::Now()) + apart;
  return turn;
}

Routine MissionsManager::FlyToGoal(int index, Sprite icon, Vector2 startPosition) {
  // Returning early only leaves out the picture. The caller has counted the thing before and goes
  // on to show the progress.
  if (!isManagerActive) co_return;
  if (SceneManagement::IsCurrentSceneMap()) {
    Log::Error("Error : Mission objects on map bug : Current scene is not level. Aborting mission inout creation!");
    co_return;
  }
  if (!PrefabReferencesManager::Instance || !Exchanger::Instance || !MissionsUIManager::Instance) co_return;

  Vector2 from = Exchanger::ConvertWorldToUIWorldCameraPos(startPosition);
  Vector2 to = MissionsUIManager::Instance->GetMissionUIPosition(index);
  auto& goal = MissionEntries->Entries[index];
  auto turn = GoalTurn::Of.Ask(index, goal);
  // Nobody has answered with a turn, so the goal's own row decides.
  if (!turn) turn = NextTurn(index);
  GoalFlight flight(icon, from, turn);
  // The count went up before this call: of three animals the third finds 3 of 3 and flies by the
  // middle. It has to be read before the wait, or an earlier one would take itself for the last.
  bool isLastAnimal = goal.MainType == "MissionLineCollect" && goal.IsMissionCompleted();  // others may follow at once
  if (turn->delay > 0) co_await Seconds(turn->delay);
  if (isLastAnimal) co_await FlyByTheMiddle(flight, from, to);
  else co_await FlyStraight(flight, from, to);
}
