/*
 * Plays the merges of a rocket with another rocket or a bomb, and says what they score. Play runs
 * the sound and the clip, then passes one set of rockets to Send. The bomb merge overrides Send to
 * turn that set into single rockets and rows.
 */
#include "level/balls/special/RocketMerges.h"

#include "app/audio/AudioManager.h"
#include "foundation/common/Objects.h"

DESCRIBE(RocketMerge, RotationsOfRocketsToSend, RocketFlyTemplate, ExplosionAreaProperties)
DESCRIBE(RocketBombMerge, NumberOfExtraRockets, RocketsDistanceAmount, RocketsStart, RotationsOfSingleRockets)

Routine RocketMerge::Play(MainAndSubType first, MainAndSubType) {
  AudioManager::Instance->PlaySoundOneShot(sound);
  co_await PlayClip(animator, "Merge");
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::PowerRocket);
  Send({RocketFlyTemplate, first, RotationsOfRocketsToSend, ExplosionAreaProperties});
}

class RocketRocketMerge : public RocketMerge {
 public:
  RocketRocketMerge() : RocketMerge(GameAudioNames::RocketRocketMerge) {}

 private:
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override {
    int each = scores.rocket * scores.rocketRocketCoef;
    return {each, each};
  }
};
DESCRIBE(RocketRocketMerge)

RocketBombMerge::RocketBombMerge() : RocketMerge(GameAudioNames::RocketBombMerge) {}

std::pair<int, int> RocketBombMerge::Worth(const ScoresEditorClass& scores) const {
  return {scores.bomb * scores.bombRocketCoef, scores.rocket * scores.bombRocketCoef};
}

void RocketBombMerge::Send(RocketRows rows) const {
  // Set before the copy is made, so single rockets and rows start equally far out.
  rows.start = RocketsStart;
  auto single = rows;
  single.rotations = RotationsOfSingleRockets;
  if (!single.rotations.empty()) single.Send(SearchBoosters());
  rows.inRow = NumberOfExtraRockets;
  rows.distance = RocketsDistanceAmount;
  // Rows get a search of their own, so they may set off another booster than the single rockets
  // do.
  rows.Send(SearchBoosters());
}
