/*
 * Walks the figure to a place, waits there until no window is active, then walks on to the next
 * level's turn.
 */
#include "map/turns/StopTurn.h"

#include "app/popups/WindowManager.h"
#include "level/endings/AfterLevel.h"
#include "map/PlayerIconMove.h"
#include "map/turns/MapTurns.h"

Routine StopTurn::StopAt(Vector2 place, Ref<Object> window) {
  co_await PlayerIconMove::Instance->WalkTo(place);
  AfterLevel::Instance->playerIconCanMove = true;  // on from here
  co_await Seconds(0.5f);
  auto windows = WindowManager::Instance;
  co_await windows->OpenWindow(window, WindowOpenOrders::TopPriority, false, true);
  while (windows->activeWindow) co_await EndOfFrame();
}

Routine StopTurn::GoOn() {
  co_await PlayerIconMove::Instance->WalkOn();
  // Call it from the turn at work: the new index counts once Take has ended.
  MapTurns::Instance->GoOnWith("Next level");
}
