#include "map/RoadButtons.h"

#include "engine/Input.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "map/MapCamera.h"
#include "map/MapEndClouds.h"
#include "map/PlayerIconMove.h"

DESCRIBE(RoadButtons, LowestPlace, LeastDistance)

static constexpr float tabBar = 192;

// What no button may cover, as the map shows it now: the road in small steps, the next level, the player's figure.
static std::vector<RoadButtons::Round> InSight(const MapCamera& map) {
  static constexpr float road = 0.56f, nextLevel = 0.84f, face = 0.76f;  // half as wide, in metres
  std::vector<RoadButtons::Round> things;
  Area seen = map.Get<Camera>()->Seen();
  auto& levels = map.levelButtons;
  int last = MapEndClouds::IsLandOpen() ? map.CurrentLastPlayableLevel : std::numeric_limits<int>::max();
  for (std::size_t i = 0; i + 1 < levels.size(); ++i) {
    Vector2 from = levels[i]->object->Position(), to = levels[i + 1]->object->Position();
    if (levels[i + 1]->LevelNumber > last) break;
    if (std::max(from.y, to.y) < seen.min.y || std::min(from.y, to.y) > seen.max.y) continue;
    for (float part = 0; part < 1; part += 0.125f) things.push_back({Mix(from, to, part), road});
  }
  if (auto next = map.GetLevelButton(StaticPlayerPref::LastOpenedLevel() + 1))
    things.push_back({next->object->Position(), nextLevel});
  if (auto figure = PlayerIconMove::Instance) things.push_back({figure->Face(), face});
  return things;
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
  auto things = InSight(*map);
  for (auto& button : object->Children())
    if (button->IsActive()) MakeWay(*button, map->Get<Camera>(), things);
}

// On a low screen, as a tablet's, all are smaller.
void RoadButtons::FitAboveTabs() {
  float top = -Get<Frame>()->Offset.y;
  float scale = std::min(1.0f, (Screen::Size().y - tabBar - top) / (LowestPlace - top));
  object->SetLocalScale({scale, scale});
}

// It keeps to the screen's edge, and is as small as it must.
void RoadButtons::MakeWay(Object& button, Ref<Camera> view, const std::vector<Round>& things) {
  auto frame = button.Get<Frame>();
  float unit = object->LocalScale().x / 100, width = frame->Size.x * unit, height = frame->Area().Size().y * unit;
  float y = Camera::Of(object)->Convert(button.Position(), view).y, left = view->Seen().min.x;
  float straight = std::max(height - width, 0.0f) / 2;  // its ends are round

  float radius = width / 2;
  for (auto& [place, thingRadius] : things) {
    float x = place.x - left, apart = std::max(std::abs(place.y - y) - straight, 0.0f);
    float reach = thingRadius + LeastDistance / 100;
    radius = std::min(radius, (x * x + apart * apart - reach * reach) / (x + reach) / 2);  // then they touch
  }
  float scale = radius * 2 / width, offset = (scale - 1) * frame->Size.x / 2;
  if (std::exchange(frame->Offset.x, offset) != offset) button.SetLocalScale({scale, scale});
}
