#include "map/RoadButtons.h"

#include "engine/Input.h"
#include "map/MapCamera.h"
#include "map/MapEndClouds.h"

DESCRIBE(RoadButtons, LowestPlace, LeastDistance)

static constexpr float roadWidth = 1.12f, tabBar = 192;

// As the map shows it now, in small steps.
static std::vector<Vector2> RoadInSight(const MapCamera& map) {
  std::vector<Vector2> road;
  Area seen = map.Get<Camera>()->Seen();
  auto& levels = map.levelButtons;
  int last = MapEndClouds::IsLandOpen() ? map.CurrentLastPlayableLevel : std::numeric_limits<int>::max();
  for (std::size_t i = 0; i + 1 < levels.size(); ++i) {
    Vector2 from = levels[i]->object->Position(), to = levels[i + 1]->object->Position();
    if (levels[i + 1]->LevelNumber > last) break;
    if (std::max(from.y, to.y) < seen.min.y || std::min(from.y, to.y) > seen.max.y) continue;
    for (float part = 0; part < 1; part += 0.125f) road.push_back(Mix(from, to, part));
  }
  return road;
}

void RoadButtons::OnLateUpdate() {
  FitAboveTabs();
  bool haveChanged = false;
  for (auto& button : object->Children()) {
    auto feature = button->Get<IRoadFeature>();
    if (!feature || button->IsActive() == feature->IsBesideRoad()) continue;
    button->SetActive(!button->IsActive());
    haveChanged = true;
  }

  auto map = MapCamera::Instance;
  if (!map || !map->object->IsActiveInTree()) return;
  if (haveChanged) Get<Frame>()->Area();  // they close ranks at once; else all stand where the last frame left them
  auto road = RoadInSight(*map);
  for (auto& button : object->Children())
    if (button->IsActive()) MakeWay(*button, map->Get<Camera>(), road);
}

// On a low screen, as a tablet's, all are smaller.
void RoadButtons::FitAboveTabs() {
  float top = -Get<Frame>()->Offset.y;
  float scale = std::min(1.0f, (Screen::Size().y - tabBar - top) / (LowestPlace - top));
  object->SetLocalScale({scale, scale});
}

// How far left of a place on the road a circle has to stay that is so much higher or lower.
static float WayAround(float distance, float height) {
  return std::abs(height) < distance ? std::sqrt(distance * distance - height * height) : -1;
}

void RoadButtons::MakeWay(Object& button, Ref<Camera> view, const std::vector<Vector2>& road) {
  auto frame = button.Get<Frame>();
  auto onMap = [&](Object& o) { return Camera::Of(object)->Convert(o.Position(), view); };
  float high = onMap(*button.Child("Slot")).y;
  float low = std::min(high, 2 * onMap(button).y - high);  // as far below its middle

  float scale = object->LocalScale().x, radius = frame->Size.x / 2 * scale / 100;
  float distance = radius + roadWidth / 2 + LeastDistance / 100;
  float middle = view->Seen().min.x + radius, furthest = middle;
  for (auto& place : road) {
    float way = WayAround(distance, place.y - std::clamp(place.y, low, high));
    if (way >= 0) furthest = std::min(furthest, place.x - way);
  }
  frame->Offset.x = (furthest - middle) * 100 / scale;
  button.Child("Time/Text")->Get<Frame>()->Offset.x = -frame->Offset.x;  // so that "27 Days" never reads "7 Days"
}
