// Where the level shows its moves.
#pragma once
#include "engine/View.h"

class MoveCountReferencer : public SceneSingleton<MoveCountReferencer> {
 public:
  Ref<Label> MoveCountText;
};
