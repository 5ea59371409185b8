#include "engine/Drawing.h"
