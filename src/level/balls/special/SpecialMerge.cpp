/*
 * Runs the effect of one pair from its points to the removal of its object. StartMerge starts
 * MergeCor, which scores both balls, waits for the derived class's Play and then destroys the
 * object.
 */
#include "level/balls/special/SpecialMerge.h"

#include "foundation/remote/EditorClassInitializer.h"
#include "level/core/ScoreManager.h"

DESCRIBE(SpecialMerge, animator, endExplosionParticles, ExplosionContactFilter, TerminationContactFilter, StartMerge)

static const Table<Animator::State> clips{"level/balls/merges/clips/"};  // that several of the pairs' states use

Routine SpecialMerge::MergeCor(MainAndSubType first, MainAndSubType second) {
  auto [one, other] = Worth(EditorClassInitializer::Instance->Scores());
  for (int score : {one, other}) ScoreManager::Instance->AddScore(score, object->Position());
  // A member rather than a local like own, so that EndExplosion can release it while Play still
  // runs. Without that call it lasts as long as the component.
  explosion = std::make_unique<Interaction>("ExplodeGivenBalls");
  auto own = group.empty() ? nullptr : std::make_unique<Interaction>(group);
  co_await Play(std::move(first), std::move(second));
  object->Destroy();
}

Wait SpecialMerge::UntilFaded() const {
  float seconds = 1;
  // The longest life counts, but at least one second: lives of 0.5 and 2.5 give 2.5, an empty list
  // gives 1.
  for (auto& particles : endExplosionParticles)
    if (particles) seconds = std::max(seconds, particles->Life.to);
  return Seconds(seconds);
}

BoosterSearch SpecialMerge::SearchBoosters() const {
  return {object->Position(), nullptr, ExplosionContactFilter, TerminationContactFilter};
}
