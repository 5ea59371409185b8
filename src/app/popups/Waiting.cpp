/*
 * Numbers each wait, so that a late answer can be told from the current one. After two calls of
 * Begin that return 1 and 2, End(1) returns false and leaves the second wait running, while End(2)
 * ends it.
 */
#include "app/popups/Waiting.h"

#include "app/popups/WindowManager.h"

int Waiting::Begin() {
  auto windows = WindowManager::Instance;
  busy.emplace(windows ? windows->loading : Ref<Object>());
  return ++turn;
}

bool Waiting::End(int which) {
  if (!IsOn() || which != turn) return false;
  GiveUp();
  return true;
}
