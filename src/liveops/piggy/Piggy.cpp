#include "liveops/piggy/Piggy.h"

DESCRIBE(Piggy, piggyStages, inoutTarget)

void Piggy::BuildPiggy(int bank) {
  if (piggyStages.empty()) return;
  Get<Picture>()->Sprite = piggyStages[std::size_t(std::clamp(bank, 0, int(piggyStages.size()) - 1))];
}

float Piggy::Play(std::string clip) {
  auto animator = Get<Animator>();
  animator->Play(clip);
  return animator->ClipLength();
}
