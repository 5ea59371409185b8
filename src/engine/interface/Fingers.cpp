#include "engine/interface/Fingers.h"

void Fingers::Deliver() {}
