/*
 * Builds a background from things drawn by chance and moves it with the game camera. Once a level
 * or mini game has loaded, SetReferences clears the old one, picks a landscape, adds its layers
 * from back to front and starts a routine for each cloud. From then on OnLateUpdate sets the
 * height of each thing from the camera's climb. Add fills BackgroundObjectsReferences and
 * ownColors together and ClearReferences empties them together, so Paint finds the colours of just
 * what is there.
 */
#include "level/view/GameplayBackgroundManager.h"

#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/DateTime.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/files/ScriptableLevelLoader.h"
#include "level/view/CameraSizeManager.h"

struct LandscapeOfLevels {
  int LastLevel = 0;
  std::string Landscape;
};
DESCRIBE(LandscapeOfLevels, LastLevel, Landscape)
DESCRIBE(BackgroundThing, Template, Sprite, At, Color)
DESCRIBE(BackgroundLayers, BackgroundLayer0, BackgroundLayer1, BackgroundLayer2, BackgroundLayer3, BackgroundLayer4)
DESCRIBE(GameplayBackgroundManager, Landscapes, ParallaxStartAmount, ParallaxLayerDifference, ParallaxStartPosition,
         MinScreenAreaX, MaxScreenAreaX, CloudMoveSpeed, CloudMoveSpeedRandomization, ChooseLandscape)

static const Table<std::vector<LandscapeOfLevels>> landscapesOfLevels{"level/hud/LandscapesOfLevels.json"};

void GameplayBackgroundManager::OnEnabled() {
  dice = Dice(std::uint32_t(DeviceClock::UtcNow().UnixSeconds()));
  SceneManagement::SceneLoading.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Map) ClearReferences(1);  // when the loading screen covers it
  });
  SceneManagement::SceneLoaded.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Level || scene == SceneType::MiniGame) SetReferences();
  });
  SceneSlots::PaintBackgrounds.Add(this, &GameplayBackgroundManager::Paint);
}

// During a delay the things stay but stand still: the cloud routines have stopped, and without
// gameCamera OnLateUpdate returns at once. The list is emptied before the first Destroy, so a new
// background can be made while the old one is still waiting to go.
void GameplayBackgroundManager::ClearReferences(float delay) {
  StopRoutines();
  for (auto& thing : std::exchange(BackgroundObjectsReferences, {})) thing->Destroy(delay);
  ownColors.clear();
  gameCamera = nullptr;
}

// That of the map, but a beach has the sea behind it, and snow lies everywhere else at once.
std::string GameplayBackgroundManager::ChooseLandscape() {
  auto file = ScriptableLevelLoader::StartedLevel.Ask();
  if (file && !file->simplifiedTerrains.empty() && file->simplifiedTerrains.front().TerrainType == "Coast")
    return "coast";
  if (HasMapSnow.Ask()) return "winter";
  if (SceneManagement::IsInChampionLevel()) {
    int number = dice.Range(0, int(Landscapes.Count()));
    // Counts down to the drawn one: with three landscapes and a 1, the first lowers it to 0 and
    // the second is returned. If there are none, the choice goes on below.
    for (auto& [name, layers] : Landscapes)
      if (number-- == 0) return name;
  }
  if (SceneManagement::IsCurrentSceneMiniGame()) return "farm";
  int level = StaticPlayerPref::CurrentLevel();
  // The first entry whose LastLevel is not below the level, so the table must be sorted by it.
  // With entries for 20 and 50, level 20 gets the first, 21 the second, and 51 finds none and gets
  // the farm.
  auto found = std::ranges::lower_bound(*landscapesOfLevels, level, {}, &LandscapeOfLevels::LastLevel);
  return found != landscapesOfLevels->end() && Landscapes.Has(found->Landscape) ? found->Landscape : "farm";
}

static constexpr int firstThing = 2;  // before it come the land and its clouds

void GameplayBackgroundManager::SetReferences() {
  ClearReferences(0);
  if (!CameraSizeManager::Instance) return;
  gameCamera = CameraSizeManager::Instance->gameCamera;
  auto [min, max] = gameCamera->Seen();
  float width = max.x - min.x;
  // Half a screen beyond each edge, so that clouds turn over out of sight: a view from -5 to 5
  // gives -10 and 10.
  ScreenLeftOutside = min.x - width / 2;
  ScreenRightOutside = max.x + width / 2;

  auto& layers = Landscapes[ChooseLandscape()];
  Add(layers.BackgroundLayer0, 0);
  // The upper end is not included, hence the + 1: three looks give one to three clouds. Each cloud
  // draws its look anew, so two can be alike.
  int clouds = layers.BackgroundLayer1.empty() ? 0 : Random::Range(1, int(layers.BackgroundLayer1.size()) + 1);
  for (int i = 0; i < clouds; ++i) {
    auto cloud = Add(layers.BackgroundLayer1, 1);
    cloud->SetPosition({min.x + width * Random::Range(MinScreenAreaX, MaxScreenAreaX), 0});
    Run(MoveCloud(cloud));
  }
  int order = firstThing;
  for (auto* layer : {&layers.BackgroundLayer2, &layers.BackgroundLayer3, &layers.BackgroundLayer4}) {
    // The chance is rolled before Add sees whether the layer is empty, and the order goes up even
    // when nothing is added, so a layer keeps its place in the drawing order.
    if (Random::Chance(0.5f)) Add(*layer, order);
    ++order;
  }
  ParallaxStartPosition = gameCamera->object->Position();
}

Ref<Object> GameplayBackgroundManager::Add(const std::vector<BackgroundThing>& layer, int order) {
  if (layer.empty()) return {};
  int count = int(layer.size());
  // An empty layer has returned without a draw. As the upper three layers draw from dice, an empty
  // one among them doesn't shift the sequence of Random.
  auto& look = layer[std::size_t(order < firstThing ? Random::Range(0, count) : dice.Range(0, count))];
  auto thing = look.Template.Create({ParallaxStartPosition.x, 0}, object);
  for (auto& picture : thing->GetAllInChildren<Picture>()) {
    auto shown = picture->object;
    shown->SetLocalPosition(shown->LocalPosition() + look.At * shown->LocalScale());  // mirrored ones to the other side
    picture->Sprite = look.Sprite;
    picture->Color = look.Color;
  }
  auto group = thing->Add<Group>();
  group->IsSorted = true;
  group->Layer = "Background";
  group->Order = order;
  // Read after the pictures got the colour of their look, since Paint starts from these values.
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
    // A window one metre wide around the far end. A step must stay shorter than that or the cloud
    // could jump over it; at the usual 0.15 to 0.45 metres a second it is far shorter.
    bool isOver = std::abs(ahead - x) <= 0.5f;
    cloud->SetPosition({isOver ? behind : x + speed * Time::Delta() * (goesRight ? 1.0f : -1.0f), y});
  }
}

void GameplayBackgroundManager::OnLateUpdate() {
  if (!gameCamera) return;
  float start = ParallaxStartPosition.y, moved = gameCamera->object->Position().y - start;
  float divisor = ParallaxStartAmount;
  // The divisor depends on the place in the list, so each cloud also slows what was added after
  // it. With 1 and 0.02, a climb of 10.4 metres moves the first thing by 10.4, the second by about
  // 10.2 and the third by 10.
  for (auto& thing : BackgroundObjectsReferences) {
    thing->SetPosition({thing->Position().x, start + moved / divisor});
    divisor += ParallaxLayerDifference;
  }
}

void GameplayBackgroundManager::Paint(Color color) {
  // Multiplies the stored colour, not the one shown now, so repeated paints don't add up.
  for (auto& [drawn, own] : ownColors)
    if (drawn) drawn->Color = own * color;
}
