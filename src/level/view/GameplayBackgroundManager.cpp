#include "level/view/GameplayBackgroundManager.h"

#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "level/view/CameraSizeManager.h"

DESCRIBE(GameplayBackgroundManager, BackgroundLayer0, BackgroundLayer1, BackgroundLayer2, BackgroundLayer3,
         BackgroundLayer4, ParallaxStartAmount, ParallaxLayerDifference, ParallaxStartPosition, MinScreenAreaX,
         MaxScreenAreaX, CloudMoveSpeed, CloudMoveSpeedRandomization)

void GameplayBackgroundManager::OnEnabled() {
  SceneManagement::SceneLoading.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Map) ClearReferences(1);  // when the loading screen covers it
  });
  SceneManagement::SceneLoaded.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Level || scene == SceneType::MiniGame) SetReferences();
  });
  SceneSlots::PaintBackgrounds.Add(this, &GameplayBackgroundManager::Paint);
}

void GameplayBackgroundManager::ClearReferences(float delay) {
  StopRoutines();
  for (auto& thing : std::exchange(BackgroundObjectsReferences, {})) thing->Destroy(delay);
  ownColors.clear();
  gameCamera = nullptr;
}

void GameplayBackgroundManager::SetReferences() {
  ClearReferences(0);
  if (!CameraSizeManager::Instance) return;
  gameCamera = CameraSizeManager::Instance->gameCamera;
  auto [min, max] = gameCamera->Seen();
  float width = max.x - min.x;
  ScreenLeftOutside = min.x - width / 2;
  ScreenRightOutside = max.x + width / 2;

  Add(BackgroundLayer0, 0);
  int clouds = BackgroundLayer1.empty() ? 0 : Random::Range(1, int(BackgroundLayer1.size()) + 1);
  for (int i = 0; i < clouds; ++i) {
    auto cloud = Add(BackgroundLayer1, 1);
    cloud->SetPosition({min.x + width * Random::Range(MinScreenAreaX, MaxScreenAreaX), 0});
    Run(MoveCloud(cloud));
  }
  int order = 2;
  for (auto* layer : {&BackgroundLayer2, &BackgroundLayer3, &BackgroundLayer4}) {
    if (Random::Chance(0.5f)) Add(*layer, order);
    ++order;
  }
  ParallaxStartPosition = gameCamera->object->Position();
}

Ref<Object> GameplayBackgroundManager::Add(const std::vector<Template>& layer, int order) {
  if (layer.empty()) return {};
  auto thing = layer[Random::Range(0, int(layer.size()))].Create({ParallaxStartPosition.x, 0}, object);
  auto group = thing->Add<Group>();
  group->IsSorted = true;
  group->Layer = "Background";
  group->Order = order;
  for (auto& drawn : thing->GetAllInChildren<Drawn>()) ownColors.emplace_back(drawn, drawn->Color);
  BackgroundObjectsReferences.push_back(thing);
  return thing;
}

// To one side for ever; beyond it the cloud comes back from the other.
Routine GameplayBackgroundManager::MoveCloud(Ref<Object> cloud) {
  float speed = CloudMoveSpeed + Random::Range(-CloudMoveSpeedRandomization, CloudMoveSpeedRandomization);
  bool goesRight = Random::Chance(0.5f);
  float ahead = goesRight ? ScreenRightOutside : ScreenLeftOutside;
  float behind = goesRight ? ScreenLeftOutside : ScreenRightOutside;
  for (; cloud; co_await EndOfFrame()) {
    auto [x, y] = cloud->Position();
    bool isOver = std::abs(ahead - x) <= 0.5f;
    cloud->SetPosition({isOver ? behind : x + speed * Time::Delta() * (goesRight ? 1.0f : -1.0f), y});
  }
}

void GameplayBackgroundManager::OnLateUpdate() {
  if (!gameCamera) return;
  float start = ParallaxStartPosition.y, moved = gameCamera->object->Position().y - start;
  float divisor = ParallaxStartAmount;
  for (auto& thing : BackgroundObjectsReferences) {
    thing->SetPosition({thing->Position().x, start + moved / divisor});
    divisor += ParallaxLayerDifference;
  }
}

void GameplayBackgroundManager::Paint(Color color) {
  for (auto& [drawn, own] : ownColors)
    if (drawn) drawn->Color = own * color;
}
