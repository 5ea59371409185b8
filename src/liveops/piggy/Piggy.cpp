/*
 * Gives the figure the look of a bank and plays its clips. Play returns the clip's length, so that
 * a caller can wait for its end.
 */
#include "liveops/piggy/Piggy.h"

#include "app/audio/AudioManager.h"
#include "liveops/piggy/PiggyBankManager.h"

DESCRIBE(PiggyStage, Sprite, particleColor)
DESCRIBE(Piggy, piggyStages, inoutTarget, breakingParticle)

void Piggy::BuildPiggy(int bank) {
  // Without looks the upper bound below would be -1, under the lower one, which std::clamp doesn't
  // allow.
  if (piggyStages.empty()) return;
  // With 3 looks, bank 5 takes the last and bank -1 the first.
  auto& stage = piggyStages[std::size_t(std::clamp(bank, 0, int(piggyStages.size()) - 1))];
  Get<Picture>()->Sprite = stage.Sprite;
  if (breakingParticle) breakingParticle->Colors = {stage.particleColor};
}

float Piggy::Play(std::string clip) {
  auto animator = Get<Animator>();
  animator->Play(clip);
  return animator->ClipLength();
}

void Piggy::PlayComeSound() {
  AudioManager::Instance->PlaySoundOneShot(PiggyBankManager::Instance->CurrentBank().IsFree
                                               ? GameAudioNames::PiggyComeStandard
                                               : GameAudioNames::PiggyComeGold);
}
