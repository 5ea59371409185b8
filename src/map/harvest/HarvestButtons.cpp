/*
 * Turns presses on the map's harvest buttons into calls to the manager, the popup and the ads. The
 * hourglass only tells what the next harvest needs, the harvest button opens the popup once crops
 * are ripe, and the claim buttons bring them in at single pay or, after a rewarded video, at
 * double. The listeners are static, so they look up the manager and the windows anew at each
 * press.
 */
#include "map/harvest/HarvestButtons.h"

#include "ads/AdsManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/AnimatedText.h"
#include "level/core/ChampionLevels.h"
#include "map/PlayerIconMove.h"
#include "map/harvest/HarvestBottomBar.h"
#include "map/harvest/HarvestInfoPopup.h"
#include "map/harvest/HarvestManager.h"

bool IsHarvestForVideo() {
  return LevelAnalytics::CurrentSegmentID.Ask() > 0 && LevelAnalytics::Harvest2X.Ask() &&
         AdsManager::IsRewardedVideoReady();
}

static void Tell(const std::string& message) {
  auto messages = AnimatedTextProvider::Instance;
  auto bar = HarvestBottomBar::Instance;
  if (messages && bar) messages->Display(message, bar->MessagePlace->Position());
}
void TellNextHarvest() {
  int next = HarvestFields::GetClosestHarvestLevel(StaticPlayerPref::LastOpenedLevel());
  bool isAllWon = PlayerIconMove::IsLastLevelFinished();
  // A field that ends with level 20 is announced as level 21, since winning 20 is what opens 21.
  if (isAllWon && ChampionLevels::IsAvailable.Ask()) Tell(Texts::Get("fieldsRest"));
  else if (isAllWon) PlayerIconMove::TryDisplayNewLevelsPopup(true);
  else if (next > 0) Tell(Format(Texts::Get("reachLevelToHarvest"), next + 1));
}
static auto hourglass = Pressed(Buttons::BarMain_MapHarvestTimeIcon).Always([](Ref<Object>) { TellNextHarvest(); });

static auto info = Pressed(Buttons::Button_Harvest).Always([](Ref<Object>) {
  auto harvest = HarvestManager::Instance;
  auto windows = WindowManager::Instance;
  // From another tab the press only turns to the map; it takes a second one to open the popup.
  if (!windows->IsMapTabActive()) return LevelSlots::LerpToPage.Raise(MapPage);
  if (!harvest || !harvest->AreCropsReady() || windows->activeWindow == windows->harvestInfoPopup) return;
  windows->CloseAllWindows();
  windows->OpenWindow(windows->harvestInfoPopup, WindowOpenOrders::NormalPriority, false, true);
});

static void Harvest(bool doubleCoin) {
  if (auto harvest = HarvestManager::Instance) harvest->HarvestObjects(doubleCoin);
}
static auto claim = Pressed(Buttons::Button_Harvest_Claim).Always([](Ref<Object>) { Harvest(false); });
static auto claimDouble = Pressed(Buttons::Button_DoubleHarvestCoin_Reward).Always([](Ref<Object>) {
  EventManager::AdjustEvent(Milestone::DoubleHarvestVideo);
  // A failed video asks again whether one is ready, so the button goes away if none is left.
  auto failed = [] { WindowManager::Instance->harvestInfoPopup->Get<HarvestInfoPopup>()->ShowDoubleCoin(); };
  AdsManager::ShowRewardedVideo("DoubleHarvest", {}, failed, [] { Harvest(true); });
});
