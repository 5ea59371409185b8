/*
 * Counts the holds of each kind on a ball and keeps one bit per kind, set while its count is above
 * zero, so that questions are a single test against a mask.
 */
#include "level/balls/BallHolds.h"

using enum BallHold;
// Lock, Honey and Ice are 0, 1 and 2, so their mask is 1 + 2 + 4 = 7.
template <class... Holds> static constexpr unsigned Bits(Holds... holds) { return ((1u << int(holds)) | ...); }

static constexpr unsigned againstTaps = Bits(Lock, Honey, Tutorial, Arrival);
static constexpr unsigned againstHits = Bits(Lock, Merge, Tool, Closed, DiscoDiscoMerge);
static constexpr unsigned againstGroups = Bits(Lock, Honey, Ice);
static constexpr unsigned makesStatic = Bits(Lock, Merge, Explosion);
// Chain and Flight count as holds on the body, though Restrict changes nothing for them.
static constexpr unsigned onBody = makesStatic | Bits(Pin, Chain, Flight, FrozenField);

void BallHolds::Add(BallHold hold) {
  ++counts[int(hold)];
  held |= Bits(hold);
}
bool BallHolds::Remove(BallHold hold) {
  auto& count = counts[int(hold)];
  if (count == 0) return false;
  // The bit stays until the last hold of its kind goes.
  if (--count == 0) held &= ~Bits(hold);
  return true;
}

bool BallHolds::TakesTaps() const { return !(held & againstTaps); }
bool BallHolds::CanBeHit() const { return !(held & againstHits); }
bool BallHolds::JoinsGroups() const { return !(held & againstGroups); }

bool BallHolds::IsOnBody(BallHold hold) { return onBody & Bits(hold); }
bool BallHolds::IsAnyOnBody() const { return held & onBody; }
BodyCondition BallHolds::Restrict(BodyCondition free) const {
  if (held & makesStatic) free.Type = BodyType::Static;
  if (Has(Pin)) free = free.With(BodyCondition::Frozen(BodyType::Kinematic));
  if (Has(FrozenField)) free = free.With(BodyCondition::Frozen(BodyType::Static));
  return free;
}
