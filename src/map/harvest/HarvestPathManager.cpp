/*
 * Picks one of the laid out ways at random and stretches it over what the camera sees.
 */
#include "map/harvest/HarvestPathManager.h"

#include "app/flyins/InOutManager.h"

DESCRIBE(HarvestPath, Points)
DESCRIBE(HarvestPathManager, UpperPaths, LowerPaths)

std::vector<Vector2> HarvestPathManager::GetRandomPath(HarvestPathEnum side) const {
  auto& paths = side == HarvestPathEnum::Upper ? UpperPaths : LowerPaths;
  if (paths.empty()) return {};
  auto screen = Camera::Of(InOutManager::Instance->ItemParent)->Seen();
  // A copy, so the stored way keeps its parts. With a view from -5 to 5, an x of 0.25 becomes
  // -2.5.
  auto points = paths[Random::Range(0, int(paths.size()))].Points;
  for (auto& point : points)
    point = {Mix(screen.min.x, screen.max.x, point.x), Mix(screen.min.y, screen.max.y, point.y)};
  return points;
}
