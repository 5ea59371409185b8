// What the balls have in common that levels ask for. How a kind looks and what hits do to it are behaviours beside the
// ball, as ever.
#pragma once
#include "level/balls/BallInfo.h"
#include "level/balls/OnActionBase.h"
#include "level/files/AdditionalData.h"

inline void ShowBriefly(Template effect, Vector2 position) {
  if (effect) effect.Create(position)->Destroy(1);
}
