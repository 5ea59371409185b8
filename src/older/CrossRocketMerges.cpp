// What a cross rocket does together with another special ball.
#include "level/balls/special/DiscoMerges.h"
#include "level/balls/special/RocketMerges.h"

// Sets the points for merges with a cross rocket and leaves the merging itself to the base
// classes. The one with a disco ball also hands its own explosion area to the replacements.
class CrossRocketRocketMerge : public RocketBombMerge {
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override {
    // With a rocket score of 100 and a coefficient of 3, both numbers are 300.
    int each = scores.rocket * scores.bombRocketCoef;
    return {each, each};
  }
};
DESCRIBE(CrossRocketRocketMerge)

class CrossRocketDiscoMerge : public DiscoMerge {
 public:
  CrossRocketDiscoMerge() : DiscoMerge("CrossRocketDiscoMerge", "DiscoCrossRocket") {}
  RocketBallExplosionAreaProperties ExplosionAreaProperties;  // of each cross rocket

 private:
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override {
    return {scores.disco * scores.bombRocketCoef, scores.rocket * scores.bombRocketCoef};
  }
  void Adjust(BallReplacement& replacement, int) const override {
    replacement.rocketBallExplosionAreaProperties = ExplosionAreaProperties;
  }
};
DESCRIBE(CrossRocketDiscoMerge, ExplosionAreaProperties)
