/*
 * Decides which chests stand on the map and what a tap on one does. Chests enter AllLevelChests by
 * level when they awake; IsThere works out their state afresh from the stored levels, so nothing
 * here has to be told that one was taken. The map asks through IsCovered whether a chest hides a
 * level's button. A tap raises the button event with the marker, and LevelChestTurn stops at the
 * chest that is due.
 */
#include "liveops/chests/LevelChestMap.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "liveops/chests/LevelChest.h"
#include "liveops/chests/LevelChestPopup.h"
#include "map/MapCamera.h"
#include "map/PlayerIconMove.h"
#include "map/turns/MapTurns.h"
#include "map/turns/StopTurn.h"

DESCRIBE(LevelChestMap, levelNumber, IsThere, Tap)

// --- which are there
bool LevelChestMap::IsThere() const {
  int claimed = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::chestClaimLevel);
  // A chest at 10 is there while both the claimed and the last opened level are below 10. Claiming
  // stores 10, which removes it before level 10 is played.
  return std::max(claimed, StaticPlayerPref::LastOpenedLevel()) < levelNumber && !IsAtEndOfRoad(levelNumber) &&
         !LevelChest::Candidates().empty();
}

Ref<LevelChestMap> LevelChestMap::GetChestForLevel(int level) {
  auto found = AllLevelChests.find(level);
  auto chest = found == AllLevelChests.end() ? Ref<LevelChestMap>() : found->second;
  // A level without a chest, a marker that is gone and a chest already taken all give an empty
  // reference.
  return chest && chest->IsThere() ? chest : Ref<LevelChestMap>();
}
Ref<LevelChestMap> LevelChestMap::NextChest() { return GetChestForLevel(StaticPlayerPref::LastOpenedLevel() + 1); }

void LevelChestMap::ShowAll() {
  for (auto& [level, chest] : AllLevelChests)
    if (chest) chest->Show();
}
void LevelChestMap::Show() {
  object->SetActive(IsThere());
  ComeToRest(1, levelNumber == StaticPlayerPref::LastOpenedLevel() + 1);
}

static auto isCovered =
    MapCamera::IsCovered.Always([](int level) { return bool(LevelChestMap::GetChestForLevel(level)); });
static auto showAll = MapCamera::LevelButtonsShown.Always(&LevelChestMap::ShowAll);

// --- taps
void LevelChestMap::Tap() {
  if (!CanBeTapped()) return;
  ButtonListenerManager::PlayButtonSound();
  Pressed(Buttons::Button_LevelChest).Raise(object);
}

// The one that is due opens as if the level before it had just been won: the player may have played another one since.
static void DisplayLevelChestPopup(Ref<Object> marker) {
  int level = marker->Get<LevelChestMap>()->levelNumber;
  if (auto next = LevelChestMap::NextChest()) {
    // While a chest is due, a tap on one further up does nothing; the popup below is for when none
    // is due.
    if (next->levelNumber != level) return;
    StaticPlayerPref::SetCurrentLevel(level - 1);
    PlayerIconMove::Instance->MovePosition(false);
    return;
  }
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.levelChestPopup, WindowOpenOrders::NormalPriority, false, true);
  windows.levelChestPopup->Get<LevelChestPopup>()->UpdateText(level);
}
static auto display = Pressed(Buttons::Button_LevelChest).Always(&DisplayLevelChestPopup);

// --- its turn on the map
class LevelChestTurn : public StopTurn {
  Routine Take() override {
    auto chest = LevelChestMap::NextChest();
    if (!chest) co_return;
    co_await StopAt(chest->object->Position(), WindowManager::Instance->levelChest);
    // Earn stores the claimed level, so IsThere tells whether the player took the gift while the
    // window was open.
    if (chest->IsThere()) MapTurns::Instance->End();  // the player hasn't taken what is in it
    else co_await GoOn();
  }
};
DESCRIBE(LevelChestTurn)
