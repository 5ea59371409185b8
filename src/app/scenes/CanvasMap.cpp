// Marks the one canvas of the map.
#include "engine/Component.h"

class CanvasMap : public LastingSingleton<CanvasMap> {};
DESCRIBE(CanvasMap)
