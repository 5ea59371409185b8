#include "engine/interface/Layout.h"

void Layout::Fit() {}
