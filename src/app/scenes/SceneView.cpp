// What lies over the map and levels, and how a level looks when a booster is chosen or the level is lost.
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Interface.h"
#include "engine/Scenes.h"
#include "engine/Shape.h"
#include "engine/Tween.h"
#include "foundation/prefs/PlayerPrefsManager.h"

// --- the interface that belongs to the map or to levels
static void Show(const std::vector<Ref<Object>>& objects, bool isShown) {
  for (auto& each : objects)
    if (each) each->SetActive(isShown);
}

void SceneManagement::ActivateSceneStatics(bool isMap) {
  if (gameSceneStatics) gameSceneStatics->SetActive(!isMap);
  Show(mapSceneStatics, isMap);
}

void SceneManagement::DisableAllStatics() {
  if (gameSceneStatics) gameSceneStatics->SetActive(false);
  Show(mapSceneStatics, false);
}

// --- grey and back
void SceneManagement::Paint(Color color) {
  std::erase_if(ownColors, [](auto& painted) { return !painted.first; });
  for (auto& terrain : Scenes::FindAll<Shape>()) Paint(terrain->object, color);
  for (auto& object : gameGreyedObjects) Paint(object, color);
  if (auto backgrounds = Scenes::Find("Backgrounds")) {
    for (auto& background : backgrounds->Children()) Paint(background, color);
  } else {
    SceneSlots::PaintBackgrounds.Raise(color);
  }
}

// The colour lies over the object's own.
void SceneManagement::Paint(Ref<Object> object, Color color) {
  auto drawn = object ? object->Get<Drawn>() : nullptr;
  if (!drawn) return;
  auto own = std::ranges::find(ownColors, drawn, &std::pair<Ref<Drawn>, Color>::first);
  if (own == ownColors.end()) own = ownColors.insert(own, {drawn, drawn->Color});
  drawn->Color = own->second * color;
}

// --- the top bar makes room for a booster's banner
static constexpr float topBarHeight = 380;  // with all that hangs from it

static std::vector<Ref<Object>> TopBars(Ref<Object> statics) {
  std::vector<Ref<Object>> bars;
  if (statics)
    for (auto& child : statics->Children())
      if (child->Name == "Bar_Top") bars.push_back(child);
  return bars;
}

// It stays there, out of sight: what happens to the level meanwhile happens to it too.
void SceneManagement::SlideTopBar(Ref<Object> bar, bool isShown) {
  auto frame = bar->Get<Frame>();
  if (!bar->IsActive()) {
    bar->SetActive(true);
    bar->SetLocalPosition(frame->Home() + Vector2{0, topBarHeight});
  }
  Vector2 to = frame->Home() + Vector2{0, isShown ? 0 : topBarHeight};
  Tween::StopAll(bar);
  Tween::MoveLocal(bar, to, topBarSeconds).Ease(isShown ? Ease::OutQuad : Ease::InQuad);
}

void SceneManagement::OpenBooster() {
  Paint(boosterColor);
  for (auto& bar : TopBars(gameSceneStatics)) SlideTopBar(bar, false);
}
void SceneManagement::CloseBooster() {
  GreyNormalizeSelectedObjects();
  for (auto& bar : TopBars(gameSceneStatics)) SlideTopBar(bar, true);
  SceneSlots::HideBoosterBanners.Raise();
}

// --- the camera draws back from a lost level, and returns to one that goes on
static std::vector<Ref<Camera>> LevelCameras() {
  auto level = Scenes::Active();
  return level ? level->GetAllInChildren<Camera>() : std::vector<Ref<Camera>>();
}
static float OrthographicSize() {
  auto cameras = LevelCameras();
  return cameras.empty() ? 0 : cameras[0]->Height / 2;
}
static void SetOrthographicSize(float size) {
  for (auto& camera : LevelCameras()) camera->Height = size * 2;
}

void SceneManagement::StartZoomCamera(float seconds, bool zoomIn) {
  float size = OrthographicSize();
  float resting = PlayerPrefsManager::GetPrefValue<float>(PlayerPrefsEnums::orthographicSize);
  if (resting == 0) PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::orthographicSize, resting = size);
  if (zoomIn ? size < resting : size > resting) {
    Log::Error("zoom problem!!! orthographicSize: {0}, pref size: {1}, zoom in?: {2}", size, resting, zoomIn);
    return;
  }
  if (!zoomIn) CameraStartOrtographicSize = size;
  ZoomInOut += zoomIn ? 1 : -1;
  zoom.Stop();
  zoom = Run(ZoomCamera(seconds, zoomIn));
}

Routine SceneManagement::ZoomCamera(float seconds, bool zoomIn) {
  float start = OrthographicSize();
  float end = CameraStartOrtographicSize + (zoomIn ? 0 : cameraZoomAmount);
  Log::Info(zoomIn ? "Zoom in" : "Zoom out");
  float speed = 1, gain = 0.2f;
  for (float passed = 0; passed < seconds && OrthographicSize() != end; passed += Time::Delta() * speed) {
    SetOrthographicSize(Mix(start, end, passed / seconds));
    gain += Time::Delta();
    speed += gain;
    co_await EndOfFrame();
  }
  SetOrthographicSize(end);
}

// --- crowns
void SceneManagement::SetCrowns(int count) {
  CrownControl = count;
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::crownStatus, count);
}
