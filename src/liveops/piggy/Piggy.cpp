#include "liveops/piggy/Piggy.h"

DESCRIBE(Piggy, piggyStages, inoutTarget, shardColors, breakingParticle)

void Piggy::BuildPiggy(int bank) {
  if (piggyStages.empty()) return;
  auto look = std::size_t(std::clamp(bank, 0, int(piggyStages.size()) - 1));
  Get<Picture>()->Sprite = piggyStages[look];
  if (breakingParticle) breakingParticle->Colors = {shardColors[look]};
}

float Piggy::Play(std::string clip) {
  auto animator = Get<Animator>();
  animator->Play(clip);
  return animator->ClipLength();
}
