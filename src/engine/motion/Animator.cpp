/*
 * Takes an object through named states, whose curves set members and whose calls are made at given
 * moments. Trigger, Play and Reset lead to Enter, which starts a state at time zero and counts the
 * entry. Advance then moves the time, binds the curves when first needed, sets them, makes the
 * calls that are due and loops or goes on. As a call may enter another state or destroy the
 * animator, the count of entries and a Ref are checked after it.
 */
#include "engine/Animator.h"

#include "engine/data/Bound.h"
#include "engine/motion/Motion.h"
#include "engine/world/Errors.h"
#include "engine/world/World.h"

DESCRIBE(Animator::Move, What, Keys)
DESCRIBE(Animator::Call, At, What)
DESCRIBE(Animator::State, Name, Trigger, From, Next, Length, Loops, Moves, Calls)
DESCRIBE(Animator, States, Speed, Trigger, Play, Reset, Current, ClipLength, IsPlaying, SetNumber, Number, CheckData)

struct Animator::Track {
  Curve curve;
  BoundMember member;
};
Animator::Animator() = default;
Animator::~Animator() = default;

static constexpr float rounding = 1e-4f;  // frames add up to a little less than they should

// --- states
void Animator::Trigger(std::string name) {
  if (Follow(name)) return;
  auto isMeant = [&](auto& s) { return (s.Trigger.empty() ? s.Name : s.Trigger) == name; };
  // A trigger that fits no state from here waits for the next Enter, but just once, and only if
  // some state answers to it.
  if (!std::ranges::count(triggers, name) && std::ranges::any_of(States, isMeant)) triggers.push_back(std::move(name));
}

bool Animator::Follow(const std::string& trigger) {
  for (std::size_t i = 0; i < States.size(); ++i) {
    auto& s = States[i];
    if ((s.Trigger.empty() ? s.Name : s.Trigger) != trigger) continue;
    // The first state in the list that fits wins; an empty From fits everywhere.
    if (!s.From.empty() && s.From != Current()) continue;
    Enter(int(i));
    return true;
  }
  return false;
}

void Animator::Enter(int state) {
  current = state;
  time = 0;
  called = 0;
  isBound = isAtEnd = false;
  enteredIn = Time::Frame();
  ++entries;
  // The list is emptied first, because Trigger puts back those that still don't fit.
  for (auto& trigger : std::exchange(triggers, {})) Trigger(trigger);
}

void Animator::Play(std::string state) {
  for (std::size_t i = 0; i < States.size(); ++i)
    if (States[i].Name == state) return Enter(int(i));
  if (!States.empty()) Log::Warning("{0} has no state {1}", object->Name, state);
}
void Animator::Reset() {
  // Otherwise Enter could follow a waiting trigger straight out of the first state.
  triggers.clear();
  Enter(0);
}

std::string Animator::Current() const { return current < int(States.size()) ? States[current].Name : ""; }
bool Animator::IsPlaying(std::string state) const { return !States.empty() && !isAtEnd && Current() == state; }
float Animator::ClipLength() const {
  if (current >= int(States.size())) return 0;
  auto& s = States[current];
  if (s.Length > 0) return s.Length;
  float last = 0;
  // Without a set Length the last key or call counts: keys up to 0.5 and a call at 0.8 give 0.8.
  // Keys must be in order of time, as only the last is looked at; calls may not be sorted yet.
  for (auto& m : s.Moves)
    if (!m.Keys.empty()) last = std::max(last, m.Keys.back().time);
  for (auto& c : s.Calls) last = std::max(last, c.At);
  return last;
}

void Animator::SetNumber(std::string name, float value) { numbers[name] = value; }
float Animator::Number(std::string name) const {
  auto at = numbers.find(name);
  return at == numbers.end() ? 0 : at->second;
}

// --- time
void Animator::OnEnabled() {
  enteredIn = Time::Frame();
  World::Now().motion->Add(*this);
}

void Animator::Advance(float seconds) {
  // In the frame of entering no time passes, so the state is seen at its first moment.
  if (enteredIn == Time::Frame()) seconds = 0;
  float left = seconds * std::max(Speed, 0.0f);
  constexpr int most = 1000;  // states without length may lead to each other
  for (int i = 0; i < most && !isAtEnd && current < int(States.size()); ++i) {
    float length = ClipLength();
    bool ends = time + left + rounding >= length;
    // Time beyond the end is kept for what follows: at 0.48 of 0.5 with 0.05 left, 0.02 is used
    // here and 0.03 goes on.
    float moment = ends ? length : time + left;
    left = std::max(left - (moment - time), 0.0f);
    time = moment;
    if (!isBound) Bind();
    for (auto& track : tracks) track.member.Set(track.curve.At(time));
    // Nothing of the animator may be touched once CallUntil says false, for it may be gone.
    if (!IsLive() || !CallUntil(time) || !ends) return;  // a clip may hide its own object

    auto& state = States[current];
    if (state.Loops) {
      // Without length it would go round without using up time. It stays, and its calls aren't
      // made again.
      if (length <= rounding) return;
      time = 0;
      called = 0;
    } else {
      int entry = entries;
      if (!state.Next.empty()) Play(state.Next);
      // If there is no next state, or none of that name, nothing was entered and the animator
      // rests here.
      isAtEnd = entry == entries;
    }
  }
}

// False if one has led elsewhere.
bool Animator::CallUntil(float moment) {
  Ref<Animator> self = this;
  int entry = entries;
  while (called < States[current].Calls.size() && States[current].Calls[called].At <= moment + rounding) {
    // The name is copied and the count raised before the call, which may reset the count by
    // entering a state or destroy both.
    auto what = States[current].Calls[called++].What;
    try {
      CallOperation(what, object.Get());
    } catch (...) {
      Log::Error("Animator of {0}, {1}: {2}", self ? object->Name : "", what, CaughtError());
    }
    if (!self || !IsLive() || entry != entries) return false;
  }
  return true;
}

void Animator::Bind() {
  isBound = true;
  tracks.clear();
  auto& state = States[current];
  // CallUntil stops at the first call not yet due, so they must be in order; those of the same
  // moment keep theirs.
  std::stable_sort(state.Calls.begin(), state.Calls.end(), [](auto& a, auto& b) { return a.At < b.At; });
  for (auto& move : state.Moves) {
    try {
      Curve curve;
      curve.Keys = move.Keys;
      tracks.push_back({std::move(curve), BoundMember(move.What, object.Get())});
    } catch (...) {
      Log::Error("Animator of {0}, {1}: {2}", object->Name, move.What, CaughtError());
    }
  }
}

// Unlike Bind, it catches nothing: a member that can't be bound ends the check with its exception.
void Animator::CheckData() {
  for (auto& state : States) {
    for (auto& move : state.Moves) BoundMember(move.What, object.Get());
    for (auto& call : state.Calls) BoundCall::Check(call.What, *object);
  }
}
