#include "map/turns/MapTurns.h"

#include "app/flyins/InOutManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Input.h"
#include "level/hud/GameUIManager.h"

DESCRIBE(MapTurn, Visits, BeginsInQuiet, Stops)
DESCRIBE(MapTurns, StopsLevels, GoOnWith, End)

static bool IsWindowOpen() {
  auto windows = WindowManager::Instance;
  return windows && windows->activeWindow;
}

static bool IsOnOtherPage() {  // of the home screen
  auto windows = WindowManager::Instance;
  return windows && !windows->IsMapTabActive();
}

bool MapTurns::IsMapSeen() {
  auto scenes = SceneManagement::Instance;
  return !scenes || (scenes->isSceneFocused && !scenes->IsLoadingScreensActive);
}

// A finger may be about to open a level.
bool MapTurns::IsQuiet() {
  auto windows = WindowManager::Instance;
  auto flights = InOutManager::Instance;
  return MapTurns::IsMapSeen() && !SceneManagement::IsSceneChanging() && !IsOnOtherPage() &&
         !(windows && (windows->activeWindow || windows->GetNextWindow())) && !(flights && flights->IsInProgress()) &&
         !Pointer::IsDown();
}

// --- the turns
void MapTurns::Begin(MapVisit visit) {
  round.Stop();
  atWork = {};
  round = Run(TakeTurns(visit));
}

Routine MapTurns::TakeTurns(MapVisit visit) {
  bool isQuiet = false;
  for (next = 0; next < object->ChildCount();) {
    while (SceneManagement::IsSceneChanging()) co_await NextFrame();  // whoever leaves the map ends it here
    auto turn = object->Child(next++)->Get<MapTurn>();
    if (!turn || !turn->object->IsActive() || !std::ranges::count(turn->Visits, visit)) continue;
    if (turn->BeginsInQuiet && !isQuiet) co_await WaitForQuiet();
    atWork = turn;
    int frame = Time::Frame();
    co_await Run(TakeOne(turn));
    atWork = {};
    isQuiet = turn->BeginsInQuiet && Time::Frame() == frame && IsQuiet();  // it had nothing to do
    SetButtonsUsable(true);  // in this frame: the turn may have opened a window
  }
}

// For a few frames: a window that waited for the same flights comes first.
Routine MapTurns::WaitForQuiet() {
  for (int frames = 0; frames < 3; frames = IsQuiet() ? frames + 1 : 0) co_await EndOfFrame();
}

Routine MapTurns::TakeOne(Ref<MapTurn> turn) { co_await turn->Run(turn->Take()); }

void MapTurns::End() { next = object->ChildCount(); }
void MapTurns::GoOnWith(std::string name) {
  if (auto turn = object->Child(name)) next = turn->Index();
  else Log::Error("There is no turn {0} on the map!", name);
}

// --- buttons. A window needs them, whoever opened it, and so does another page: what rests there with the map's own
// page goes on when the player is back.
void MapTurns::OnUpdate() {
  bool stopsAll = atWork && atWork->Stops == MapStop::AllButtons;
  SetButtonsUsable(!stopsAll || IsWindowOpen() || IsOnOtherPage());
}

void MapTurns::SetButtonsUsable(bool areUsable) {
  auto hud = GameUIManager::Instance;
  if (!hud || std::exchange(areButtonsUsable, areUsable) == areUsable) return;
  if (areUsable) hud->ActivateDeactiveButtons();
  else hud->DeactivateActiveButtons();
}

// A level may have been opened in the middle of it.
void MapTurns::OnDisabled() {
  atWork = {};
  SetButtonsUsable(true);
}
