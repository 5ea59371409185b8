// An effect in the field that is over soon. It is borrowed, and goes back by itself.
#pragma once
#include "app/pooling/ObjectPoolingManager.h"

inline void ShowBriefly(Template effect, Vector2 position) {
  auto pool = ObjectPoolingManager::Instance;
  if (effect && pool) pool->Lend(effect).GObject->SetPosition(position);
}
