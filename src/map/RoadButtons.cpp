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
  ShowFeatures();
  auto map = MapCamera::Instance;
  if (!map || !map->object->IsActiveInTree()) return;
  auto things = InSight(*map);
  for (auto& button : object->Children())
    if (button->IsActive()) MakeWay(*button, map->Get<Camera>(), things);
}

// One that comes grows from nothing. The others glide to their new places.
void RoadButtons::ShowFeatures() {
  static constexpr float speed = 900;  // pixels a second
  std::vector<std::pair<Ref<Object>, float>> stood;
  bool haveMoved = false;
  for (auto& button : object->Children()) {
    auto feature = button->Get<IRoadFeature>();
    auto frame = button->Get<Frame>();
    if (feature && button->IsActive() != feature->IsBesideRoad()) {
      button->SetActive(!button->IsActive());
      frame->Offset = {-frame->Size.x / 2, 0};
      haveMoved = true;
    } else if (button->IsActive()) {
      stood.push_back({button, button->LocalPosition().y});
    }
  }
  if (haveMoved) Get<Frame>()->Area();  // laid out anew
  for (auto& [button, y] : stood) {
    auto& away = button->Get<Frame>()->Offset.y;
    if (haveMoved) away += y - button->LocalPosition().y;
    if (away == 0) continue;
    away = std::copysign(std::max(std::abs(away) - speed * Time::Delta(), 0.0f), away);
    haveMoved = true;
  }
  if (haveMoved) Get<Frame>()->Area();
}

// On a low screen, as a tablet's, all are smaller.
void RoadButtons::FitAboveTabs() {
  float top = -Get<Frame>()->Offset.y;
  float scale = std::min(1.0f, (Screen::Size().y - tabBar - top) / (LowestPlace - top));
  object->SetLocalScale({scale, scale});
}

// It keeps to the screen's edge, and is as small as it must. It grows again gently, whatever goes away.
void RoadButtons::MakeWay(Object& button, Ref<Camera> view, const std::vector<Round>& things) {
  static constexpr float growth = 5;  // of its size, a second
  auto frame = button.Get<Frame>();
  float unit = object->LocalScale().x / 100, width = frame->Size.x * unit;
  float straight = button.Child("Slot")->LocalPosition().y * unit;  // from its middle up and down; its ends are round
  float y = Camera::Of(object)->Convert(button.Position(), view).y, left = view->Seen().min.x;

  float shown = 1 + frame->Offset.x * 2 / frame->Size.x;
  float scale = std::min(shown + growth * Time::Delta(), 1.0f);
  for (auto& [place, radius] : things) {
    float x = place.x - left, apart = std::max(std::abs(place.y - y) - straight, 0.0f);
    float reach = radius + LeastDistance / 100;
    float widest = (x * x + apart * apart - reach * reach) / (x + reach);  // a circle at the edge that just touches it
    scale = std::min(scale, widest / width);
  }
  scale = std::max(scale, 0.0f);
  float offset = (scale - 1) * frame->Size.x / 2;
  if (std::exchange(frame->Offset.x, offset) != offset) button.SetLocalScale({scale, scale});
}
