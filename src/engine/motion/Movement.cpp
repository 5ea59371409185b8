/*
 * Takes tweens and sequences to any moment of their time. GoTo finds the loop, the direction and
 * the eased place in it, and Show of each kind puts that into effect. A sequence is such a
 * movement too: its Show takes the steps to their own moments, with Play forwards and PlayBack
 * backwards. At the end Finish runs the thens and Release lets the waiters go on, while a plain
 * Stop only releases.
 */
#include "engine/motion/Movement.h"

#include <limits>

#include "engine/world/Errors.h"

static constexpr double rounding = 1e-5;  // frames add up to a little less than they should

double Movement::Duration() const {
  double length = Length();
  if (loops < 0 && length > 0) return std::numeric_limits<double>::infinity();
  // The delay counts once: 0.5 with three loops of 2 makes 6.5. An endless one without length
  // counts as a single loop, so it can end.
  return delay + length * std::max(loops, 1);
}

bool Movement::IsPlaying() const {
  if (IsOver() || IsGone()) return false;
  // One taken by a sequence leaves the list of Motion, so the sequence answers for it.
  return sequence ? sequence->IsPlaying() : isListed;
}

double Movement::Eased(double at) const {
  double length = Length();
  if (length <= 0) return at;
  if (!path.Keys.empty()) return path.At(float(at / length)) * length;
  return ease == Ease::Linear ? at : EaseAt(ease, float(at / length)) * length;
}

void Movement::GoTo(double moment) {
  if (isStopped || IsGone()) return;
  bool wasOver = IsOver();
  double duration = Duration(), length = Length();
  // Ends exactly on the duration, which IsOver compares with: 0.999995 of 1 becomes 1.
  if (moment + rounding >= duration) moment = duration;
  time = moment;
  // Going back into the delay shows the start once more; before the first showing nothing is
  // touched.
  if (moment < delay && !isShown) return;
  isShown = moment >= delay;
  double since = std::max(moment - delay, 0.0);
  // The cap keeps an endless movement's loop within an int.
  int loop = length > 0 ? int(std::min(since / length + rounding, 1e9)) : 0;
  // At the very end the division gives one loop too many: 6 / 2 is loop 3 of 0 to 2, so it stays
  // in loop 2, at its end.
  if (loops >= 0) loop = std::min(loop, std::max(loops, 1) - 1);
  double at = std::clamp(since - loop * length, 0.0, length);
  Show(loop, Eased(IsWayBack(loop) ? length - at : at));
  if (!wasOver && !isStopped && IsOver()) Finish();
}

void Movement::GoToStart() {
  if (isShown && !IsGone()) ShowStart();
  time = -1;
  isShown = false;
}
void Movement::Restart() {
  isStopped = false;
  GoToStart();
}

void Movement::Finish() {
  // The old calls are put back in front of those added meanwhile, to run again after a restart.
  // Added ones don't run this time.
  auto calls = std::exchange(thens, {});  // one may add others
  for (auto& call : calls) Run(call);
  for (auto& added : thens) calls.push_back(std::move(added));
  thens = std::move(calls);
  // A call may have restarted it, and then the waiters go on waiting.
  if (IsOver()) Release();
}

void Movement::Stop(bool atItsEnd) {
  if (IsOver()) return;
  if (atItsEnd) {  // of the loop it is in, if there is no other
    int all = loops;
    // An endless one has no end to go to, so it briefly gets the loops begun so far: at 5 with a
    // length of 2 that is 3, ending at 6.
    if (loops < 0) loops = 1 + int(std::max(time - delay, 0.0) / std::max(Length(), rounding));
    GoTo(Duration());
    loops = all;
  }
  isStopped = true;
  Release();
}
void Movement::StopMoving(const Object* object) {
  if (Moves(object)) Stop(false);
}

void Movement::Release() {
  for (auto& waiter : std::exchange(waiters, {})) waiter();
}

bool Movement::Run(const Function<void()>& call) {
  try {
    call();
    return true;
  } catch (...) {
    Log::Error("Tween: {0}", CaughtError());
    return false;
  }
}

// --- sequences
Steps::~Steps() {
  // Others may still hold the movement, whose bare pointer would outlive this sequence.
  for (auto& s : steps)
    if (s->movement) s->movement->sequence = nullptr;
}

void Steps::Add(double at, std::shared_ptr<Movement> movement) {
  // The duration is read just once, so later changes to the movement's delay or loops don't move
  // the end.
  end = std::max(end, at + movement->Duration());
  movement->sequence = this;
  Insert(std::make_unique<Step>(Step{at, std::move(movement), {}}));
}
void Steps::Add(double at, Function<void()> call) {
  end = std::max(end, at);
  Insert(std::make_unique<Step>(Step{at, nullptr, std::move(call)}));
}
void Steps::Insert(std::unique_ptr<Step> step) {
  auto isLater = [](double at, auto& s) { return at < s->at; };
  // A step goes behind those of the same moment, so they keep the order of adding.
  steps.insert(std::upper_bound(steps.begin(), steps.end(), step->at, isLater), std::move(step));
}

bool Steps::IsGone() const {
  // An owner decides alone. Without one, the sequence is gone when all its movements are, and one
  // of calls only never is.
  if (hasOwner) return !owner;
  bool hasMovements = false;
  for (auto& s : steps) {
    if (!s->movement) continue;
    if (!s->movement->IsGone()) return false;
    hasMovements = true;
  }
  return hasMovements;
}

void Steps::Show(int toLoop, double at) {
  for (; loop < toLoop; ++loop) {
    // Loops passed over are played out in full, so that a long frame skips none of their calls.
    IsWayBack(loop) ? PlayBack(0) : Play(end);
    if (!returns) Rewind();
  }
  for (; loop > toLoop; --loop) {  // a sequence around this one comes back
    IsWayBack(loop) ? Play(end) : PlayBack(0);
    // The loop before was left at its end, so it must stand there before it can be taken back.
    if (!returns) Play(end);
  }
  at < played ? PlayBack(at) : Play(at);
}

void Steps::Play(double to) {
  played = to;
  // Size and step are read anew each time, as a call may add steps; each lies behind its own
  // pointer and stays put when the list grows.
  for (std::size_t i = 0; i < steps.size() && steps[i]->at <= to + rounding; ++i) {
    auto& s = *steps[i];
    if (s.movement) {
      if (!s.movement->IsOver()) s.movement->GoTo(std::max(to - s.at, 0.0));
    } else if (!std::exchange(s.isCalled, true)) {
      Run(s.call);
    }
  }
}

void Steps::PlayBack(double to) {
  played = to;
  for (auto i = steps.size(); i--;) {
    auto& s = *steps[i];
    if (s.movement) {
      if (!s.movement->HasBegun()) continue;
      if (to <= s.at) s.movement->GoToStart();
      else if (to - s.at < s.movement->Now()) s.movement->GoTo(to - s.at);
    } else if (to < s.at && std::exchange(s.isCalled, false)) {
      if (s.at < end) Run(s.call);  // one at the turn has just been called
    }
  }
}

void Steps::ShowStart() {
  Rewind();
  loop = 0;
}
void Steps::Rewind() {  // the last first, for each knows only what was there before it
  for (auto i = steps.size(); i--;)
    if (steps[i]->movement) steps[i]->movement->GoToStart();
  for (auto& s : steps) s->isCalled = false;
  played = 0;
}
void Steps::StopMoving(const Object* object) {
  Movement::StopMoving(object);
  // Steps are asked one by one, because a sequence may move objects other than its owner.
  for (std::size_t i = 0; i < steps.size(); ++i)
    if (steps[i]->movement) steps[i]->movement->StopMoving(object);
}
void Steps::Release() {
  Movement::Release();
  // Motion doesn't release movements that a sequence has taken, so their waiters depend on this.
  for (std::size_t i = 0; i < steps.size(); ++i)
    if (steps[i]->movement) steps[i]->movement->Release();
}
