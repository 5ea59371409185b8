#include "app/popups/Waiting.h"

#include "app/popups/WindowManager.h"

DESCRIBE(LoadingOverlay, waiters)

void LoadingOverlay::Count(int more) {
  waiters += more;
  object->SetActive(waiters > 0);
}

int Waiting::Begin() {
  GiveUp();
  isOn = true;
  auto windows = WindowManager::Instance;
  if (windows && windows->loading) overlay = windows->loading->Get<LoadingOverlay>();
  if (overlay) overlay->Count(1);
  return ++turn;
}

bool Waiting::End(int which) {
  if (!isOn || which != turn) return false;
  GiveUp();
  return true;
}

void Waiting::GiveUp() {
  if (isOn && overlay) overlay->Count(-1);
  isOn = false;
}
