#include "map/RoadButtons.h"

#include "engine/Input.h"
#include "engine/Text.h"
#include "engine/Tween.h"

DESCRIBE(RoadButtons, LowestPlace)

static constexpr float tabBar = 192;

void RoadButtons::OnLateUpdate() {
  FitAboveTabs();
  ShowFeatures();
}

// One that comes grows from nothing. The others glide to their new places.
void RoadButtons::ShowFeatures() {
  static constexpr float speed = 900;  // pixels a second
  std::vector<std::pair<Ref<Object>, float>> stood;
  bool haveMoved = false;
  for (auto& button : object->Children()) {
    auto feature = button->Get<IRoadFeature>();
    if (feature && button->IsActive() != feature->IsBesideRoad()) {
      button->SetActive(!button->IsActive());
      button->Get<Frame>()->Offset = {};
      button->SetLocalScale({0, 0});
      Tween::Scale(button, {1, 1}, 0.2f);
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

// On a low screen, as a tablet's, all are smaller; what is written there stays as large as it is, with its seal.
void RoadButtons::FitAboveTabs() {
  float top = -Get<Frame>()->Offset.y;
  float scale = std::min(1.0f, (Screen::Size().y - tabBar - top) / (LowestPlace - top));
  if (object->LocalScale().x == scale) return;
  object->SetLocalScale({scale, scale});
  for (auto& text : object->GetAllInChildren<Label>()) {
    auto seal = text->object->Parent();
    (seal->Get<Picture>() ? seal : text->object)->SetLocalScale({1 / scale, 1 / scale});
  }
}
