#include "map/MapMainBar.h"

#include "app/buttons/ButtonListenerManager.h"
#include "engine/Tween.h"
#include "map/MapBarsMovement.h"
#include "map/ScrollMenu.h"

DESCRIBE(MapMainBar, Bar_MainButtons, Bar_MainButtonIcons, Bar_MainButtonTexts, buttonBackGroudImage, riseHeight,
         movementTime, scaleValue, MapMainBarControl)

static void TurnTo(int page) {
  if (auto pager = ScrollMenu::Instance) pager->LerpToPage(page);
}
static auto settings = Pressed(Buttons::BarMain_Settings).Always([](Ref<Object>) { TurnTo(SettingsPage); });
static auto store = Pressed(Buttons::BarMain_Store).Always([](Ref<Object>) { TurnTo(StorePage); });
static auto map = Pressed(Buttons::BarMain_Map).Always([](Ref<Object>) { TurnTo(MapPage); });
static auto team = Pressed(Buttons::BarMain_Team).Always([](Ref<Object>) { TurnTo(TeamPage); });
static auto leaderboard = Pressed(Buttons::BarMain_LeaderBoard).Always([](Ref<Object>) { TurnTo(LeaderboardPage); });

// --- tabs
void MapMainBar::OnStart() {
  for (int tab = 0; tab < int(Bar_MainButtons.size()); ++tab) Raise(tab, tab == MapPage, 0);
  MoveBackGround(MapPage, 0);
}

void MapMainBar::MapMainBarControl(int previousButtonIndex, int currentButtonIndex) {
  if (previousButtonIndex == currentButtonIndex) return;
  if (auto bars = MapBarsMovement::Instance) {
    if (currentButtonIndex == SettingsPage) bars->MoveUpMapBars();
    if (previousButtonIndex == SettingsPage) bars->MoveDownMapBars();
  }
  Raise(previousButtonIndex, false, movementTime);
  Raise(currentButtonIndex, true, movementTime);
  MoveBackGround(currentButtonIndex, movementTime);
}

// Only the tab of the map can be pressed while its page is there.
void MapMainBar::Raise(int tab, bool isUp, float seconds) {
  auto icon = Bar_MainButtonIcons[tab], text = Bar_MainButtonTexts[tab];
  Vector2 home = icon->Get<Frame>()->Home();
  float scale = isUp ? scaleValue : 1;
  Tween::StopAll(icon);
  Tween::MoveLocal(icon, home + Vector2{0, isUp ? riseHeight : 0}, seconds).Ease(Ease::OutBack);
  Tween::Scale(icon, {scale, scale}, seconds).Ease(Ease::OutBack);
  text->SetActive(isUp);
  text->SetLocalScale({});
  Tween::Scale(text, {1, 1}, seconds).Ease(Ease::OutBack);
  Bar_MainButtons[tab]->Get<Button>()->IsUsable = !isUp || tab == MapPage;
}

void MapMainBar::MoveBackGround(int tab, float seconds) {
  Tween::StopAll(buttonBackGroudImage);
  float x = Bar_MainButtons[tab]->Get<Frame>()->Home().x;
  Tween::MoveLocal(buttonBackGroudImage, {x, buttonBackGroudImage->LocalPosition().y}, seconds).Ease(Ease::OutCubic);
}
