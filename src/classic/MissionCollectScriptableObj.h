// What the classic levels know of one variant of a goal ball.
#pragma once
#include "engine/Content.h"

struct MissionCollectScriptableObj {
  bool isDestroyable = true, isAffectedByNormalBallMatch = true, isAffectedBySpecialExplosion = true;
  int AmountToDestroy = 1;      // hits that it takes
  std::vector<Sprite> Sprites;  // one for each number of hits left
  Sprite InOutSprite;           // on its way to the goals
  Sprite TargetSprite;          // among the goals
};

struct SpriteList {
  std::vector<Sprite> Sprites;
};
struct MissionCollectColoredScriptableObj : MissionCollectScriptableObj {
  std::vector<SpriteList> ColoredSprites;  // one in each list for each colour
};
struct MissionCollectLineInBushScriptableObj : MissionCollectScriptableObj {
  std::vector<int> AmountToDestroys;  // one for each cover
};
