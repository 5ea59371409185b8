// A piggy bank as a figure: each bank of the row has its own look. Its clips let it come, take coins, shake and leave.
#pragma once
#include "engine/Animator.h"
#include "engine/Drawing.h"

struct PiggyStage {
  ::Sprite Sprite;
  Color particleColor;  // of its shards
};

class Piggy : public Component {
 public:
  void BuildPiggy(int bank);
  float Play(std::string clip);  // its seconds
  static void PlayComeSound();   // of the current bank: one that is bought sounds of gold

  std::vector<PiggyStage> piggyStages;  // one for each bank; those beyond look like the last
  Ref<Object> inoutTarget;              // where coins fly to
  Ref<Particles> breakingParticle;      // its shards, if it is to be broken
};
