#include "level/view/CameraSizeManager.h"

#include "app/scenes/SceneManagement.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "level/view/LevelFieldsManager.h"
#include "level/view/UIAndWorldCameraPosExchanger.h"

DESCRIBE(CameraSizeManager, rink, gameCamera, ScreenChangeTrigger, hwratio, MainCameraStartPosition, Cameras,
         SetAllCamerasOrtographicSize, GetGameCameraStartPosition)

void CameraSizeManager::OnEnabled() {
  Instance = this;
  if (!gameCamera) gameCamera = Get<Camera>();
  CollectAllCameras();
  if (UIAndWorldCameraPosExchanger::Instance) UIAndWorldCameraPosExchanger::SetMainCamera(gameCamera);
  ownPosition = Rig()->Position();
  ownSize = gameCamera->Height / 2;
  Fit();
}
void CameraSizeManager::Fit() {
  fittedTo = Screen::Size();
  SetCameraSize();
  if (auto scenes = SceneManagement::Instance) scenes->CameraStartOrtographicSize = gameCamera->Height / 2;
}

// The window can get another shape at any time.
void CameraSizeManager::OnUpdate() {
  if (rink && fittedTo != Screen::Size()) FitAgain();
}
void CameraSizeManager::FitAgain() {
  Vector2 before = Rig()->Position();
  bool isAtStart = before.y == MainCameraStartPosition.y;  // higher fields are seen from their middle
  Rig()->SetPosition(ownPosition);
  SetAllCamerasOrtographicSize(ownSize);
  Fit();
  Rig()->SetPosition({before.x, isAtStart ? MainCameraStartPosition.y : before.y});
}

// Those of its own scene: the map's are still there while a level wakes over it.
void CameraSizeManager::CollectAllCameras() {
  auto scene = object;
  for (auto& each : Scenes::All())
    if (object->IsBelow(each)) scene = each;
  Cameras = scene->GetAllInChildren<Camera>();
  std::erase_if(Cameras, [](auto& camera) { return !camera->object->IsActiveInTree(); });
}

bool CameraSizeManager::SetAllCamerasOrtographicSize(float size) {
  for (auto& camera : Cameras)
    if (camera) camera->Height = 2 * size;
  return !Cameras.empty();
}

static constexpr float usualRise = -0.25f;

// A wide screen shows more at the sides. On a narrow one the cameras show more above and below, and the rig goes up, so
// that the ground stays near the lower edge.
void CameraSizeManager::SetCameraSize(Ref<Camera> reference) {
  if (!reference) reference = gameCamera;
  if (!reference || !rink) return;
  Vector2 screen = Screen::Size();
  Vector2 field = rink->Area().Size() * rink->object->Scale();
  hwratio = screen.y / screen.x;

  float up = usualRise;
  bool isNarrow = screen.x / screen.y < field.x / field.y;
  if (isNarrow) {
    SetAllCamerasOrtographicSize(field.x * hwratio / 2);
    up = (hwratio - 2) * 6 + 0.7f;
  }
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::orthographicSize, reference->Height / 2);
  if (isNarrow && !ScreenChangeTrigger) return;
  Rig()->SetPosition(Rig()->Position() + Vector2{0, up});
  MainCameraStartPosition = Rig()->Position();
}

float CameraSizeManager::SeenMoreAbove(int fieldIndex) const {
  float above = gameCamera->Height / 2 - ownSize;
  if (fieldIndex == 0) above += MainCameraStartPosition.y - (ownPosition.y + usualRise);
  return std::max(0.0f, above);
}

Vector3 CameraSizeManager::GetGameCameraStartPosition() const {
  auto lowest = LevelFieldsManager::Instance->GetFieldPositionByIndex(0);
  return {lowest.x, MainCameraStartPosition.y, lowest.z};
}
