// How crops are brought in: what they pay is owed in the frame that marks them as harvested, and flies to the counter
// as fruit.
#include "ads/AdsManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/audio/AudioManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/time/Clock.h"
#include "level/endings/AfterLevel.h"
#include "level/hud/GameUIManager.h"
#include "map/MapCamera.h"
#include "map/PlayerIconMove.h"
#include "map/harvest/HarvestBottomBar.h"
#include "map/harvest/HarvestManager.h"
#include "map/harvest/HarvestPathManager.h"
#include "map/harvest/HarvestTimer.h"

using Key = PlayerPrefsEnums;

// All buttons wait for it, and so do windows.
class BusyWithHarvest {
 public:
  // Whatever is switched here is undone in the destructor, so the two must change together.
  // Without a HUD both do nothing.
  BusyWithHarvest() {
    if (!hud) return;
    hud->DeactivateActiveButtons();
    hud->MakeMapButtonsGoOut();
    hud->ActiveCoinInOutParticles = true;
    Tell("harvesting");
  }
  // Undoes the steps in reverse: the map buttons come back in before the buttons are made active
  // again.
  ~BusyWithHarvest() {
    if (!hud) return;
    Tell({});
    hud->ActiveCoinInOutParticles = false;
    hud->MakeMapButtonsGoIn();
    hud->ActivateDeactiveButtons();
  }
  BusyWithHarvest(const BusyWithHarvest&) = delete;

 private:
  // An empty key clears the line, which is how the destructor takes the message away.
  static void Tell(TextKey text) {
    if (auto bar = HarvestBottomBar::Instance) bar->SetHarvestCountdownText(text ? Texts::Get(text.ToText()) : "");
  }
  Ref<GameUIManager> hud = GameUIManager::Instance;
};

Running HarvestManager::HarvestObjects(bool doubleCoin) {
  // OweHarvest leaves the ripe state, so a second claim, or a video that ends late, stops here and
  // returns an empty Running.
  if (!AreCropsReady()) return {};
  if (auto windows = WindowManager::Instance) windows->CloseAllWindows();
  return Run(HarvestCropsCorNew(doubleCoin));
}

// Holds no wait, so the debt and the marks that the harvest is done can't be split by a pause.
// With a base of 100, 10 for each product and 4 fields won, it owes 140 coins, or 280 when
// doubled.
void HarvestManager::OweHarvest(bool doubleCoin) {
  int won = StaticPlayerPref::LastOpenedLevel(), coins = CalculateCoinAmount() * (doubleCoin ? 2 : 1);
  Goods::OweWithProgress("Harvest", {{GiftType::Coin, coins}});
  for (auto key : {Key::latestHarvestedFromLevel, Key::harvestedFromLevel}) PlayerPrefsManager::SetPrefValue(key, won);
  // With -1 here and the won level in latestHarvestedFromLevel, IsHarvestWaiting turns false until
  // NoteClearedField notes another field.
  PlayerPrefsManager::SetPrefValue(Key::lastAvailableHarvest, -1);
  PlayerPrefsManager::SetPrefValue(Key::harvestTutorial, 1);
  HarvestTimer::SetDateOfExit(Clock::UtcNow());
  LevelAnalytics::GiftEarned.Raise("Harvest", {GiftType::Coin, coins});
  if (doubleCoin)
    LevelAnalytics::GiftEarned.Raise("RewardedVideoHarvest",
                                     {GiftType::Coin, EditorClassInitializer::Instance->CurrentSource().harvestBase});
  // Either way the state is no longer HarvestCropsReady. The beds aren't redrawn yet: ShowCrops
  // follows after the flight, so the fruit still has plants to leave from.
  SetState(IsHarvestAllowed() ? HarvestState::HarvestTimeSpan : HarvestState::InactiveHarvest);
  SendHarvestNotification();
}

Routine HarvestManager::HarvestCropsCorNew(bool doubleCoin) {
  // Chosen before the debt is made, while the crops are still in their ripe state. It may be none,
  // and then the camera stays where it is.
  auto seen = NearestRipeField();
  OweHarvest(doubleCoin);
  while (AdsManager::IsVideoPlaying()) co_await NextFrame();  // it has just paid for this
  {
    // The guard lives only in this block, so the buttons work again before OpenNextWindow runs. It
    // also lets go if the routine is destroyed halfway.
    BusyWithHarvest untilAllIsIn;
    auto map = MapCamera::Instance;
    Vector2 before = map->object->Position();
    Vector2 bed = seen ? map->ApplyBounds(seen->object->Position() + Vector2{0, HarvestCameraAnchorOffset}) : before;
    static constexpr float inSight = 4.5f;  // metres from the middle of the view
    // Measured after ApplyBounds, so it is the way the camera can really go. From 10 to a bed at
    // 13 it stays; to one at 16 it travels, and comes back at the end.
    bool isFar = std::abs(bed.y - before.y) > inSight;
    if (isFar) co_await map->StartSetMapPositionToGivenPosition(bed);
    co_await LetCropsFly(seen);
    AudioManager::Instance->PlaySoundOneShot(MapAudioNames::HarvestCoins);
    ShowCrops();
    co_await Seconds(0.5f);
    if (isFar) co_await map->StartSetMapPositionToGivenPosition(before);
  }
  OpenNextWindow();
}

Ref<FieldManager> HarvestManager::NearestRipeField() {
  float middle = MapCamera::Instance->object->Position().y, nearest = 1e9f;
  Ref<FieldManager> found;
  for (auto& field : Fields()) {
    float way = std::abs(field->object->Position().y - middle);
    // On a tie the field found first stays, which is the one with the lower level, as Fields() is
    // sorted. Beds on hidden objects are passed over.
    if (!field->IsRipe() || !field->object->IsActiveInTree() || way >= nearest) continue;
    nearest = way;
    found = field;
  }
  return found;
}

// --- the flight
struct FlyingCrop {
  Sprite look;
  Ref<Object> plant;                              // it leaves its bed; none: it comes from a field out of sight
  HarvestPathEnum side = HarvestPathEnum::Blank;  // that lies there
};

// First those of the bed that is seen, then some from each other field.
static std::vector<FlyingCrop> ChooseCrops(Ref<FieldManager> seen, int most) {
  std::vector<FlyingCrop> crops;
  if (seen)
    for (auto& plant : seen->Crops()) crops.push_back({seen->Info().CropImage, plant});
  static constexpr int fromEach = 5;
  auto& fields = HarvestFields::All();
  int won = HarvestFields::CountUpTo(StaticPlayerPref::LastOpenedLevel());
  // With 3 fields won, i from 0 to 14 picks the fields 2, 1, 0, 2, 1, 0 and so on, five rounds in
  // all. A skipped turn of the seen field still counts, so the other two give 10 at most. With no
  // field won the loop never starts, which also keeps the remainder from dividing by zero.
  for (int i = 0; i < won * fromEach && int(crops.size()) < most; ++i) {
    auto& field = fields[won - 1 - i % won];  // the newest first
    if (seen && field.LevelBoundary == seen->highestLevel) continue;
    bool isAbove = seen && field.LevelBoundary > seen->highestLevel;
    // With no bed in sight they all come from below.
    crops.push_back({field.CropImage, {}, isAbove ? HarvestPathEnum::Upper : HarvestPathEnum::Lower});
  }
  return crops;
}

static std::vector<Vector2> WayOf(const FlyingCrop& crop, Vector2 counter) {
  if (!crop.plant) {
    auto way = HarvestPathManager::Instance->GetRandomPath(crop.side);
    // The stored ways leave out the counter, so it is added as the last point. If no way is laid
    // out, the counter is the only point.
    way.push_back(counter);
    return way;
  }
  Vector2 from = InOutManager::Instance->PlaceOf(crop.plant);
  // A bend halfway, up to 250 to either side, spreads the fruit. From (0, 0) to (400, 800) the
  // middle point has y 400 and x between -50 and 450.
  return {from, Mix(from, counter, 0.5f) + Vector2{Random::Range(-250.0f, 250.0f), 0}, counter};
}

static void Leave(InOutPrefs& flight, const FlyingCrop& crop) {
  flight.InOutSprite = crop.look;
  flight.Positions = WayOf(crop, flight.EndPosition);
  if (crop.plant) crop.plant->SetActive(false);
}

Running HarvestManager::LetCropsFly(Ref<FieldManager> seen) {
  // Shared, because the callbacks still read the list after this method has returned.
  auto crops = std::make_shared<std::vector<FlyingCrop>>(ChooseCrops(seen, MostCrops));
  if (seen) seen->StopShining();
  Giving how(&InOutRules::harvestFromFieldScreenInOutRule, seen ? seen->object : object);
  how.leaving = [crops](GiftType, InOutPrefs& flight) {
    // At least one, so that a harvest without any crop to show still has a flight. That one keeps
    // its own look and way, since the check below finds no crop for it.
    flight.MaxAmount = std::max(int(crops->size()), 1);
    flight.ForEachParticleStartActions.Always([crops, &flight] {
      if (flight.CurrentAmount < int(crops->size())) Leave(flight, (*crops)[flight.CurrentAmount]);
      if (flight.CurrentAmount % 4 == 0) AudioManager::Instance->PlaySoundOneShot(MapAudioNames::HarvestDrop);
    });
  };
  return Goods::Give("Harvest", std::move(how));
}

// --- what comes then
void HarvestManager::OpenNextWindow() {
  int won = StaticPlayerPref::LastOpenedLevel(), current = StaticPlayerPref::CurrentLevel();
  // Stays quiet during the lesson, which leads the player itself, and when the player can't go on
  // from the last level won.
  if (AfterLevel::Instance->harvestTutorial || !PlayerIconMove::CanPlayerProceed(won)) return;
  static constexpr std::array rateUsLevels{50, 225};
  bool asksForRating =
      std::ranges::count(rateUsLevels, current) > 0 && PlayerPrefsManager::GetPrefValue<int>(Key::rateUs) == 0;
  auto windows = WindowManager::Instance;
  if (asksForRating) windows->OpenWindow(windows->rateUsPopup, WindowOpenOrders::NormalPriority, false, true);
  else if (current == won || current == won + 1) LevelSlots::OpenMenuPlay.Raise(won + 1, true, false);
}
