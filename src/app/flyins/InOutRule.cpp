#include "app/flyins/InOutRules.h"

InOutRule::InOutRule() { SoundPitchCurve.Keys = {{0, 1}, {1, 1}}; }

