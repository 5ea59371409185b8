// What is seen and pressed. World and interface share one tree; set members at any time, the same frame shows them.
#pragma once
#include "engine/Animator.h"
#include "engine/Drawing.h"
#include "engine/Interface.h"
#include "engine/Shape.h"
#include "engine/Text.h"
