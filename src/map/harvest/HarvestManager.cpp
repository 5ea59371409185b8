/*
 * Works out from saved progress when crops are ripe, and keeps the beds and hourglasses of a map
 * page in step with it. On enabling it notes a field just won, checks whether its hourglass is
 * still to fly, places the icons, and then Refresh turns all this into a state, raises the event
 * and draws the beds. A harvest waits while lastAvailableHarvest is above
 * latestHarvestedFromLevel. As long as isHourglassDue is set, the crops are held back;
 * StartHarvestFreeTimerCor clears it and refreshes again.
 */
#include "map/harvest/HarvestManager.h"

#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/popups/NotificationSlots.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/hud/MenuPlayPopup.h"
#include "map/LevelUnlockManager.h"
#include "map/MapCamera.h"
#include "map/harvest/HarvestBottomBar.h"
#include "map/harvest/HarvestTimeIcon.h"

DESCRIBE(HarvestManager, HarvestCameraAnchorOffset, MostCrops, HarvestStatus, AreCropsReady, IsHarvestTutorialDue,
         IsHarvestAllowed, IsHarvestAnimationPlaying, Progress, CalculateCoinAmount, HarvestObjects)

using Key = PlayerPrefsEnums;
static int Pref(Key key) { return PlayerPrefsManager::GetPrefValue<int>(key); }
static void SetPref(Key key, int value) { PlayerPrefsManager::SetPrefValue(key, value); }
static int Won() { return StaticPlayerPref::LastOpenedLevel(); }
static int Released() {
  auto releases = LevelUnlockManager::Instance;
  return releases ? releases->UnlockedLevel() : 0;
}

// --- the rest until new levels come
static auto released = PlayerPrefsActions::LatestAvailableLevel.Always(&Released);
static auto highest = PlayerPrefsActions::HighestHarvestLevel.Always([] {
  int fields = HarvestFields::CountUpTo(Released());
  return fields > 0 ? HarvestFields::All()[fields - 1].LevelBoundary : 0;
});
static auto newestHarvested = PlayerPrefsActions::NewestLevelHarvested.Always([] {
  auto scenes = SceneManagement::Instance;  // a field may end before the last level does
  // Once the newest released level has been harvested, this flag makes IsHarvestAllowed false, and
  // the state goes to InactiveHarvest.
  if (scenes && Pref(Key::harvestedFromLevel) == Released()) scenes->countNewLevelsOpeningTime = true;
});

bool HarvestManager::IsHarvestAllowed() {
  auto scenes = SceneManagement::Instance;
  return !scenes || !scenes->countNewLevelsOpeningTime;
}

// --- coming to the map
void HarvestManager::SendHarvestNotification(int seconds) {
  int next = HarvestFields::GetClosestHarvestLevel(Won());
  // With 14 won and the next field ending at 20 this is 6. If only 18 levels are released it is
  // -1, as the field can't be finished yet. Below, 0 stands for a harvest that is ready now.
  int levelsToGo = next > Released() ? -1 : next - Won();
  NotificationSlots::RemindOfHarvest.Raise(seconds, IsHarvestWaiting() && IsHarvestAllowed() ? 0 : levelsToGo);
}
static auto reminder = SceneManagement::SceneFocused.Always([](SceneType type) {
  if (type == SceneType::Map) HarvestManager::SendHarvestNotification();
});
static auto isAnimationPlaying = LevelSlots::IsHarvestAnimationPlaying.Always([] {
  auto harvest = HarvestManager::Instance;
  return (harvest && harvest->IsHarvestAnimationPlaying) || LevelSlots::AreHarvestCoinsFlying.Ask();
});

// For the window that starts a level. Whoever hasn't harvested yet hears nothing of it.
static auto levelsToGo = MenuPlayPopup::LevelsToHarvest.Always([] {
  auto harvest = HarvestManager::Instance;
  int won = Won(), next = HarvestFields::GetClosestHarvestLevel(won);
  bool isTold =
      harvest && !harvest->AreCropsReady() && won > Pref(Key::harvestTutorialLevel) && next > 0 && won < Released();
  // With 12 won and a field ending at 15 the window gets 3; 0 means that nothing is told.
  return isTold ? next - won : 0;
});

void HarvestManager::OnEnabled() {
  PlayerPrefsActions::ShowHarvestButton.Add(this, [this](bool) {  // the player has got another level
    NoteClearedField();
    Refresh();
  });
  // Must come before Refresh: the event can start the rest until new levels, which
  // IsHarvestAllowed reads.
  if (Pref(Key::harvestedFromLevel) == Released()) PlayerPrefsActions::NewestLevelHarvested.Raise();
  NoteClearedField();
  // The order matters. CanHourglassFly needs the field noted above, and it must ask before
  // Refresh, which may store the ripe state that forbids a flight. PlaceHourglasses and Refresh
  // both read the answer.
  isHourglassDue = CanHourglassFly();
  PlaceHourglasses();
  Refresh();
}
void HarvestManager::OnDisabled() { IsHarvestAnimationPlaying = false; }

// A field stays noted until it is harvested, also when the player goes on first.
bool HarvestManager::IsHarvestWaiting() {
  return Pref(Key::lastAvailableHarvest) > Pref(Key::latestHarvestedFromLevel);
}

void HarvestManager::NoteClearedField() {
  // The second condition keeps a field from being noted again when the player comes back to the
  // map after harvesting it.
  bool isCleared = HarvestFields::EndingWith(Won()) && Pref(Key::harvestedFromLevel) < Won();
  if (isCleared) SetPref(Key::lastAvailableHarvest, Won());
  // Whoever is past the lesson's level without having had it counts as taught, so it can't turn up
  // later.
  if (Won() > Pref(Key::harvestTutorialLevel) && Pref(Key::harvestTutorial) == 0) SetPref(Key::harvestTutorial, 1);
}

bool HarvestManager::IsHarvestTutorialDue() const {
  return IsHarvestWaiting() && Pref(Key::harvestTutorial) == 0 && Won() == Pref(Key::harvestTutorialLevel);
}

void HarvestManager::Refresh() {
  // Ripe goes before growing, since a field that waits mostly meets both conditions. Without leave
  // to harvest neither holds.
  bool isReady = IsHarvestWaiting() && !isHourglassDue && IsHarvestAllowed();
  bool isGrowing = IsHarvestAllowed() && Won() >= Pref(Key::harvestTutorialLevel);
  SetState(isReady     ? HarvestState::HarvestCropsReady
           : isGrowing ? HarvestState::HarvestTimeSpan
                       : HarvestState::InactiveHarvest);
  ShowCrops();
}

void HarvestManager::SetState(HarvestState now) {
  state = now;
  // The pref is written only on a change, but the event is raised each time, so listeners must
  // bear the same state twice.
  if (Pref(Key::HarvestState) != int(now)) SetPref(Key::HarvestState, int(now));
  HarvestStateChanged.Raise(now);
}

float HarvestManager::Progress() {
  int won = Won(), next = HarvestFields::GetClosestHarvestLevel(won);
  int fields = HarvestFields::CountUpTo(won);
  int lastField = fields > 0 ? HarvestFields::All()[fields - 1].LevelBoundary : 0;
  // Counts from the later of the last field's end and the last harvest. With fields ending at 10
  // and 20 and 14 won, a harvest at 10 gives 4/10 = 0.4, and a late one at 12 gives 2/8 = 0.25.
  int from = std::max(lastField, Pref(Key::latestHarvestedFromLevel));
  return next < 0 ? 0 : std::clamp(float(won - from) / float(next - from), 0.0f, 1.0f);
}

int HarvestManager::CalculateCoinAmount() {
  auto& worth = EditorClassInitializer::Instance->CurrentSource();
  // Pays for all fields won so far, not only for the new one, so each harvest is worth more as the
  // player gets on.
  return worth.harvestBase + worth.harvestEachProduct * HarvestFields::CountUpTo(Won());
}

// --- beds
const std::vector<Ref<FieldManager>>& HarvestManager::Fields() {
  if (fieldManagers.empty()) {
    fieldManagers = object->Parent()->GetAllInChildren<FieldManager>();
    // Gathered on first use. The stable sort keeps two beds with the same level in the order of
    // the tree, and FieldOf returns the first of them.
    std::ranges::stable_sort(fieldManagers, {}, [](auto& field) { return field->highestLevel; });
  }
  return fieldManagers;
}
void HarvestManager::ShowCrops() {
  for (auto& field : Fields()) field->Show(Won(), AreCropsReady());
}
void HarvestManager::ShowFieldsOf(int lastReleasedLevel) {
  for (auto& field : Fields()) {
    auto& info = field->Info();
    // A field ending at 20 with 8 levels of its own begins at 13, so it shows as soon as level 13
    // is released: 12 < 13.
    field->object->SetActive(info.LevelBoundary - info.BoundLevelCount < lastReleasedLevel);
  }
}
Ref<FieldManager> HarvestManager::FieldOf(int highestLevel) {
  auto found = std::ranges::find(Fields(), highestLevel, [](auto& field) { return field->highestLevel; });
  return found == Fields().end() ? Ref<FieldManager>() : *found;
}

// --- hourglasses, on the button after each field
static Ref<LevelButton> ButtonAfter(int field) {
  auto map = MapCamera::Instance;
  // The hourglass stands on the level after the field, so that level must be released too. A field
  // that ends with the newest level has no button, and its crops ripen without a flight.
  return map && field < Released() ? map->GetLevelButton(field + 1) : Ref<LevelButton>();
}

// Right after the win, as long as the way to the next level is still to be shown.
bool HarvestManager::CanHourglassFly() const {
  bool isNew = StaticPlayerPref::CurrentLevel() == Won() && Pref(Key::lastOpenedLevelButtonActive) != 0;
  // The stored state outlives the scene: once Refresh has saved the crops as ripe, a return to the
  // map doesn't send the hourglass off again.
  return isNew && HarvestFields::EndingWith(Won()) && IsHarvestWaiting() && ButtonAfter(Won()) &&
         Pref(Key::HarvestState) != int(HarvestState::HarvestCropsReady);
}

void HarvestManager::PlaceHourglasses() {
  static const Template hourglass{"map/harvest/Hourglass"};
  static constexpr Vector2 corner{0.56f, 0.44f};
  for (auto& field : HarvestFields::All()) {
    auto button = ButtonAfter(field.LevelBoundary);
    if (!button) continue;
    auto there = button->object->GetInChildren<HarvestTimeIcon>();
    // A field just won keeps its hourglass only while that is due to fly. Icons already there are
    // left alone, so this can run again at any time.
    bool isDue = field.LevelBoundary > Won() || (field.LevelBoundary == Won() && isHourglassDue);
    if (isDue && !there) hourglass.Create(button->object->ToWorld(corner), button->object)->SetIndex(0);
    else if (!isDue && there) there->object->Destroy();
  }
}

PlayingHarvestAnimation::PlayingHarvestAnimation() : manager(HarvestManager::Instance) {
  manager->IsHarvestAnimationPlaying = true;
}
PlayingHarvestAnimation::~PlayingHarvestAnimation() {
  // The manager may be gone by the time the routine is dropped, hence the check.
  if (manager) manager->IsHarvestAnimationPlaying = false;
}

Routine HarvestManager::StartHarvestFreeTimerCor() {
  PlayingHarvestAnimation untilItLands;
  auto button = ButtonAfter(Won());
  auto icon = button ? button->object->GetInChildren<HarvestTimeIcon>() : nullptr;
  auto bar = HarvestBottomBar::Instance;
  auto flights = InOutManager::Instance;
  // If the icon, the bar or the flights are lacking, only the show is left out; the steps below
  // still run, or the crops would never ripen.
  if (icon && bar && flights) {
    icon->Open();
    co_await Seconds(0.4f);
    auto flight = flights->CreateInOut(1, flights->PlaceOf(icon->object), flights->PlaceOf(bar->HarvestPlace()),
                                       flights->harvestFreeTimerInOutRule, Sprite("map_hourglass_open"));
    // Only after the flight is made, which takes its start from the icon's place.
    icon->object->Destroy();
    co_await flight->Play();
  }
  // Cleared first, because both calls below read it.
  isHourglassDue = false;
  PlaceHourglasses();
  Refresh();
}
