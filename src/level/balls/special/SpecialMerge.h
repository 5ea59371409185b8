// Plays what two special balls do together where it stands, without the two. A scene can hang it onto any object, which
// goes with the effect.
#pragma once
#include "app/audio/SoundNames.h"
#include "engine/Component.h"
#include "level/balls/special/ISpecialMergeMainAndSubTypes.h"

class BallBase;

// What two special balls of these kinds become.
Ref<BallBase> CreateMergedBall(Template merged, Vector2 position, MainAndSubType first, MainAndSubType second);

class SpecialMerge : public Component {
 public:
  void StartMerge(MainAndSubType first, MainAndSubType second) { Run(Merge(std::move(first), std::move(second))); }

  std::string MainTypeToSpawn;  // what the two would have become
  std::string group;            // of interactions while it lasts; no balls fall in during some of them
  GameAudioNames mergeSound = GameAudioNames::Blank;

 private:
  Routine Merge(MainAndSubType first, MainAndSubType second);
};
