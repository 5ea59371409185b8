#include "map/harvest/HarvestLesson.h"

#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/WindowManager.h"
#include "level/endings/AfterLevel.h"
#include "map/MapCamera.h"
#include "map/MapMainBar.h"
#include "map/ScrollMenu.h"

DESCRIBE(HarvestLesson, Place, Pointed, Text)

static auto isHandShown = LevelSlots::IsTutorialHandShown.Always([] {
  return HarvestLesson::Instance && !WindowManager::Instance->activeWindow;  // a window lies over it
});

Ref<HarvestLesson> HarvestLesson::Begin() {
  static const Template lesson{"map/harvest/Lesson"};
  return lesson.Create<HarvestLesson>({}, MapMainBar::Instance->object->Parent());
}

// However it ends, the map is free again.
static void Halt(bool isOn) {
  AfterLevel::Instance->harvestTutorial = AfterLevel::Instance->harvestHaltLevelButtons = isOn;
  if (auto map = MapCamera::Instance) map->haltScroll = isOn;
}
void HarvestLesson::OnEnabled() {
  Halt(true);
  Pointed->Clicked.Add(this, [this] { isPressed = true; });
}
void HarvestLesson::OnDisabled() { Halt(false); }

Routine HarvestLesson::PointAt(Ref<Object> at, TextKey text) {
  Pointed->InPlaceOf = at;
  isPressed = false;
  Text->Key = text;
  Text->object->Parent()->SetActive(true);
  OnLateUpdate();
  Place->SetActive(true);
  while (!isPressed && Pointed->InPlaceOf) co_await NextFrame();
  Hide();
}

void HarvestLesson::Hide() {
  Place->SetActive(false);
  Text->object->Parent()->SetActive(false);
}

// What it points at lies on the map, and it covers the way there. A page can also turn when it has just begun.
void HarvestLesson::OnLateUpdate() {
  auto pager = ScrollMenu::Instance;
  if (pager && pager->GetCurrentPageNumber() != MapPage && !wayBack.IsRunning()) wayBack = pager->LerpToPage(MapPage);
  if (auto target = Pointed->InPlaceOf) Place->SetPosition(InOutManager::Instance->PlaceOf(target));
}
