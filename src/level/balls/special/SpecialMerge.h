// What the effects of all pairs of special balls have in common: their points, and that the level waits for them. Each
// pair has a component and a template in content/level/balls/merges/, which goes when the effect is over.
#pragma once
#include <memory>

#include "engine/View.h"
#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/special/BoosterSearch.h"
#include "level/balls/special/ISpecialMerge.h"
#include "level/core/Interaction.h"

class SpecialMerge : public Component, public ISpecialMerge {
 public:
  void StartMerge(MainAndSubType first, MainAndSubType second) override {
    Run(MergeCor(std::move(first), std::move(second)));
  }

  Ref<Animator> animator;
  std::vector<Ref<Particles>> endExplosionParticles;        // it stays until these have faded
  Layers ExplosionContactFilter, TerminationContactFilter;  // what it hits, what stops it

 protected:
  // A group of interactions that runs until the end, if there is one. No balls fall in during some of them.
  explicit SpecialMerge(std::string group = {}) : group(std::move(group)) {}

  virtual std::pair<int, int> Worth(const ScoresEditorClass& scores) const = 0;  // of each of the two
  virtual Routine Play(MainAndSubType first, MainAndSubType second) = 0;         // with its sounds and movements
  void EndExplosion() { explosion.reset(); }  // what is left to be seen needs no waiting for
  Wait UntilFaded() const;
  BoosterSearch SearchBoosters() const;

 private:
  Routine MergeCor(MainAndSubType first, MainAndSubType second);

  std::string group;
  std::unique_ptr<Interaction> explosion;
};
