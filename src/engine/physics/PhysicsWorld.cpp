#include "engine/physics/PhysicsWorld.h"

void PhysicsWorld::Step(float) {}
