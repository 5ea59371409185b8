/*
 * Drives the tweens, the waiting routines and the animators once a frame, in that order. Whatever
 * they call may begin others, so both lists are walked by index and cleared of what has ended only
 * afterwards. The isListed flag of each entry keeps it from being listed twice and must change
 * together with the list.
 */
#include "engine/motion/Motion.h"

#include "engine/motion/Movement.h"
#include "engine/world/RoutineRunner.h"
#include "engine/world/World.h"

Motion::~Motion() {
  // Movements are shared and may outlive the list, and IsPlaying goes by this flag.
  for (auto& m : playing) m->isListed = false;
}

void Motion::Move() {
  MoveTweens();
  World::Now().routines->ResumeReady();  // those that waited for one go on in the frame in which it ends
  MoveAnimators();
}

void Motion::MoveTweens() {
  auto& world = World::Now();
  bool hasEnded = false;
  // The count is taken beforehand, so those added meanwhile wait for the next frame.
  for (std::size_t i = 0, count = playing.size(); i < count; ++i) {  // calls may begin others
    auto& m = *playing[i];
    if (!m.sequence && !m.IsOver() && !m.IsGone()) {
      bool isNew = !m.HasBegun() && m.madeIn == world.frame;
      // A new one shows its start first, without the time of a frame it wasn't there for.
      double passed = isNew ? 0 : world.delta;
      if (!m.isPaused) m.GoTo(m.Now() + passed);
    }
    if (m.sequence || m.IsOver() || m.IsGone()) hasEnded = true;
  }
  if (!hasEnded) return;

  std::vector<std::shared_ptr<Movement>> ended;
  std::erase_if(playing, [&](auto& m) {
    if (!m->sequence && !m->IsOver() && !m->IsGone()) return false;
    m->isListed = false;
    // Released only after the list is whole again, since waiters may change it. Those taken by a
    // sequence just leave it.
    ended.push_back(std::move(m));
    return true;
  });
  for (auto& m : ended)
    if (!m->sequence) m->Release();
}

void Motion::Play(const std::shared_ptr<Movement>& movement) {
  movement->madeIn = World::Now().frame;
  if (!std::exchange(movement->isListed, true)) playing.push_back(movement);
}

void Motion::StopAll(const Object* object) {
  for (std::size_t i = 0; i < playing.size(); ++i) playing[i]->StopMoving(object);
}

void Motion::WhenDone(const Tween& tween, Function<void()> job) {
  if (tween.IsPlaying()) tween.movement->waiters.push_back(std::move(job));
  else job();
}

void Motion::Add(Animator& animator) {
  if (!std::exchange(animator.isListed, true)) animators.push_back(&animator);
}

void Motion::MoveAnimators() {
  auto& world = World::Now();
  // Here the size is read anew, so an animator enabled by a call still gets its first pose in this
  // frame.
  for (std::size_t i = 0; i < animators.size(); ++i) {  // a call may show others
    auto* a = animators[i].Get();
    if (!a || !a->IsLive()) continue;
    World::Guard(a, "Animator", [&] { a->Advance(world.delta); });
  }
  std::erase_if(animators, [](auto& a) {
    if (a && a->IsLive()) return false;
    if (a) a->isListed = false;
    return true;
  });
}
