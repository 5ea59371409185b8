/*
 * Draws the wheels beside the road, opens the popup for the one that is tapped, and stops the
 * figure at one that is due. Wheels enter a map by level in OnAwake; ShowAll and GetWheelForLevel
 * look them up there. TurnedWheels decides which are already claimed.
 */
#include "liveops/events/wheel/LuckyWheelMap.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "liveops/events/wheel/LuckyWheelPopup.h"
#include "liveops/events/wheel/TurnedWheels.h"
#include "map/MapCamera.h"
#include "map/turns/StopTurn.h"

DESCRIBE(LuckyWheelMap, parentLevel, Wheel, Claimed, IsDue, Tap)

bool LuckyWheelMap::IsDue() const {
  return StaticPlayerPref::LastOpenedLevel() >= parentLevel && !TurnedWheels::Has(parentLevel) && object->IsActive();
}

Ref<LuckyWheelMap> LuckyWheelMap::GetWheelForLevel(int level) {
  auto found = AllLuckyWheels.find(level);
  auto wheel = found == AllLuckyWheels.end() ? Ref<LuckyWheelMap>() : found->second;
  // A found reference is tested too, as the map keeps entries whose wheel may be gone.
  return wheel && wheel->IsDue() ? wheel : Ref<LuckyWheelMap>();
}

// --- its look
void LuckyWheelMap::ShowAll() {
  for (auto& [level, wheel] : AllLuckyWheels)
    if (wheel) wheel->Show();
}
void LuckyWheelMap::Show() {
  object->SetActive(!IsAtEndOfRoad(parentLevel) && !LuckyWheelPopup::Prizes().empty());
  Get<Picture>()->Sprite = TurnedWheels::Has(parentLevel) ? Claimed : Wheel;
  // IsDue asks whether the object is active, so this has to follow SetActive above.
  ComeToRest(1, IsDue());
}
static auto showAll = MapCamera::LevelButtonsShown.Always(&LuckyWheelMap::ShowAll);

// --- taps
void LuckyWheelMap::Tap() {
  if (!CanBeTapped() || !IsDue()) return;
  ButtonListenerManager::PlayButtonSound();
  Pressed(Buttons::Button_Lucky_Wheel_Map).Raise(object);
}
static auto display = Pressed(Buttons::Button_Lucky_Wheel_Map).Always([](Ref<Object> wheel) {
  auto& windows = *WindowManager::Instance;
  // Earn in the popup marks this level as turned; a stop on the road sets no level, and 0 then
  // stands for the level opened last.
  windows.luckyWheelPopup->Get<LuckyWheelPopup>()->Level = wheel->Get<LuckyWheelMap>()->parentLevel;
  windows.OpenWindow(windows.luckyWheelPopup, WindowOpenOrders::NormalPriority, false, true);
});

// --- its turn on the map
class LuckyWheelTurn : public StopTurn {
  Routine Take() override {
    auto wheel = LuckyWheelMap::GetWheelForLevel(StaticPlayerPref::LastOpenedLevel());
    if (!wheel) co_return;
    co_await StopAt(wheel->object->Position(), WindowManager::Instance->luckyWheelPopup);
    co_await GoOn();
  }
};
DESCRIBE(LuckyWheelTurn)
