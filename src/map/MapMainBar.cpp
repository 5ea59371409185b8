/*
 * Runs the tabs under the home screen and the offer of a harvest for a video. A press on a tab
 * only asks the pager to turn; the tabs themselves change in MapMainBarControl, which takes the
 * old and the new page and moves the map's bars, the settings and both tabs to match. Tab numbers
 * are page numbers, so the lists of buttons, icons and texts must have the same order and length.
 */
#include "map/MapMainBar.h"

#include "ads/AdsManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/goods/Goods.h"
#include "app/popups/ScreenSettings.h"
#include "foundation/time/Clock.h"
#include "map/MapBarsMovement.h"
#include "map/ScrollMenu.h"
#include "map/harvest/HarvestBottomBar.h"
#include "map/harvest/HarvestButtons.h"
#include "map/harvest/HarvestManager.h"
#include "map/harvest/HarvestTimer.h"

DESCRIBE(MapMainBar, Bar_MainButtons, Bar_MainButtonIcons, Bar_MainButtonTexts, buttonBackGroudImage, riseHeight,
         movementTime, scaleValue, buttonFlexibleWidthValue, DoubleHarvest, MapMainBarControl, ControlRewardedHarvest)

static void TurnTo(int page) {
  if (auto pager = ScrollMenu::Instance) pager->LerpToPage(page);
}
static auto settings = Pressed(Buttons::BarMain_Settings).Always([](Ref<Object>) { TurnTo(SettingsPage); });
static auto store = Pressed(Buttons::BarMain_Store).Always([](Ref<Object>) { TurnTo(StorePage); });
static auto map = Pressed(Buttons::BarMain_Map).Always([](Ref<Object>) {
  auto pager = ScrollMenu::Instance;
  // On its own page the tab of the map has nowhere to turn to, so a press tells of the next
  // harvest instead.
  if (pager && pager->GetCurrentPageNumber() == MapPage) TellNextHarvest();
  else TurnTo(MapPage);
});
static auto team = Pressed(Buttons::BarMain_Team).Always([](Ref<Object>) { TurnTo(TeamPage); });
static auto leaderboard = Pressed(Buttons::BarMain_LeaderBoard).Always([](Ref<Object>) { TurnTo(LeaderboardPage); });

// --- tabs
void MapMainBar::OnStart() {
  // Zero seconds: the first state is there without a visible move.
  for (int tab = 0; tab < int(Bar_MainButtons.size()); ++tab) Raise(tab, tab == MapPage, 0);
  Widen(MapPage, 0);
}

void MapMainBar::MapMainBarControl(int previousButtonIndex, int currentButtonIndex) {
  // Without this the same tab would be lowered and raised at once.
  if (previousButtonIndex == currentButtonIndex) return;
  if (auto bars = MapBarsMovement::Instance) {
    if (currentButtonIndex == SettingsPage) bars->MoveUpMapBars();
    if (previousButtonIndex == SettingsPage) bars->MoveDownMapBars();
  }
  if (auto settings = ScreenSettings::Instance) {
    if (currentButtonIndex == SettingsPage) settings->SettingsOpenAnimation();
    if (previousButtonIndex == SettingsPage) settings->SettingsCloseAnimation();
  }
  Raise(previousButtonIndex, false, movementTime);
  Raise(currentButtonIndex, true, movementTime);
  Widen(currentButtonIndex, movementTime);
  if (auto harvest = HarvestBottomBar::Instance) harvest->Refresh();
}

// --- the harvest that a video pays
static void PayRewardedHarvest() {
  // The coins are counted once, so that what is owed and what is reported are the same amount.
  int coins = HarvestManager::CalculateCoinAmount();
  Goods::Owe("RewardedVideo_Harvest", {{GiftType::Coin, coins}});
  EventManager::AdjustEvent(Milestone::HarvestVideo);
  LevelAnalytics::GiftEarned.Raise("RewardedVideo_Harvest", {GiftType::Coin, coins});
  HarvestTimer::SetDateOfExit(Clock::UtcNow());
}
static void GiveRewardedHarvest(Ref<Button> offer) {
  // The name must match the one in PayRewardedHarvest, under which the coins are owed. The button
  // may be gone by then; the coins are given all the same, without a place to start from.
  Goods::Give("RewardedVideo_Harvest", {&InOutRules::rewardedVideoInOutRule, offer ? offer->object : nullptr});
  if (offer) offer->object->SetActive(false);
}

void MapMainBar::ControlRewardedHarvest(bool isTimer) {
  // Removed first, so that repeated calls don't pile up handlers and one press shows one video.
  // When the offer ends, this also leaves none behind.
  DoubleHarvest->Clicked.Remove(this);
  bool isOffered = isTimer && IsHarvestForVideo();
  DoubleHarvest->object->SetActive(isOffered);
  if (!isOffered) return;
  DoubleHarvest->Clicked.Add(this, [this] {
    // Holds the button itself and not the bar, so the callback doesn't depend on this object.
    auto earned = [offer = DoubleHarvest] { GiveRewardedHarvest(offer); };
    AdsManager::ShowRewardedVideo("FreeHarvest", earned, {}, &PayRewardedHarvest);
  });
}

// --- tabs, one by one
// Only the tab of the map can be pressed while its page is there.
void MapMainBar::Raise(int tab, bool isUp, float seconds) {
  auto icon = Bar_MainButtonIcons[tab], text = Bar_MainButtonTexts[tab];
  Vector2 home = icon->Get<Frame>()->Home();
  float scale = isUp ? scaleValue : 1;
  // Quick changes of page would otherwise leave two tweens pulling at one icon. Heights are taken
  // from home, so a stopped move leaves no offset.
  Tween::StopAll(icon);
  Tween::MoveLocal(icon, home + Vector2{0, isUp ? riseHeight : 0}, seconds).Ease(Ease::OutBack);
  Tween::Scale(icon, {scale, scale}, seconds).Ease(Ease::OutBack);
  text->SetActive(isUp);
  // The name grows from nothing each time; on a lowered tab it is hidden already.
  text->SetLocalScale({});
  Tween::Scale(text, {1, 1}, seconds).Ease(Ease::OutBack);
  Bar_MainButtons[tab]->Get<Button>()->IsUsable = !isUp || tab == MapPage;
}

// All tabs share the width of the bar. What lies under the chosen one moves with it.
void MapMainBar::Widen(int tab, float seconds) {
  widening.Stop();
  std::vector<float> before;
  // The present weights are the start, so a change in the middle of another goes on without a
  // jump. At part 0.5 a tab on its way from 1 to 1.2 has 1.1.
  for (auto& button : Bar_MainButtons) before.push_back(button->Get<StackItem>()->Weight);
  auto step = [this, tab, before, from = buttonBackGroudImage->LocalPosition()](float part) {
    for (int i = 0; i < int(before.size()); ++i)
      Bar_MainButtons[i]->Get<StackItem>()->Weight = Mix(before[i], i == tab ? buttonFlexibleWidthValue : 1, part);
    // Read in each step and not once before, because the tabs shift while their weights change.
    float to = Bar_MainButtons[tab]->Get<Frame>()->Home().x;
    buttonBackGroudImage->SetLocalPosition({Mix(from.x, to, part), from.y});
  };
  widening = Tween::Value(object, 0, 1, seconds, step).Ease(Ease::OutCubic);
}
