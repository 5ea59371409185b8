#include "map/RoadButtons.h"

#include "engine/Input.h"
#include "map/MapCamera.h"

DESCRIBE(RoadButtons, LowestPlace, LeastDistance)

static constexpr float roadWidth = 1.12f, tabBar = 192;

void RoadButtons::OnLateUpdate() {
  FitAboveTabs();
  for (auto& button : object->Children()) {
    if (auto feature = button->Get<IRoadFeature>()) button->SetActive(feature->IsBesideRoad());
    if (button->IsActive()) MakeWay(button);
  }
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

void RoadButtons::MakeWay(Ref<Object> button) {
  auto frame = button->Get<Frame>();
  Vector2 home = frame->Home();
  auto map = MapCamera::Instance;
  if (!map || !map->object->IsActiveInTree()) return button->SetLocalPosition(home);

  auto view = map->Get<Camera>();
  float scale = object->LocalScale().x, radius = frame->Area().Size().x / 2 * scale / 100;
  auto seen = frame->AreaOnScreen();
  float low = view->ToWorld(seen.min).y + radius, high = std::max(low, view->ToWorld(seen.max).y - radius);
  float middle = view->Seen().min.x + radius, furthest = middle;
  float distance = radius + roadWidth / 2 + LeastDistance / 100;
  auto& levels = map->levelButtons;
  for (std::size_t i = 0; i + 1 < levels.size(); ++i) {
    Vector2 from = levels[i]->object->Position(), to = levels[i + 1]->object->Position();
    if (std::max(from.y, to.y) < low - distance || std::min(from.y, to.y) > high + distance) continue;
    for (float part = 0; part <= 1; part += 0.125f) {
      Vector2 road = Mix(from, to, part);
      float way = WayAround(distance, road.y - std::clamp(road.y, low, high));
      if (way >= 0) furthest = std::min(furthest, road.x - way);
    }
  }
  button->SetLocalPosition(home - Vector2{(middle - furthest) * 100 / scale, 0});
}
