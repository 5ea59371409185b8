#include "engine/motion/Motion.h"

void Motion::Move() {}
void Motion::WhenDone(const Tween&, Function<void()>) {}
bool Tween::IsPlaying() const { return false; }
