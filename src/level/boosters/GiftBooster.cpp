/*
 * Carries a gift from the win of a level to the player in three steps. TickOweGiftBooster records
 * it as owed, TickCheckGiftBooster opens the popup if anything is owed, and the closing of that
 * popup gives it and then opens the win window. The steps share only the debt stored under the key
 * in gift, so a gift not given here stays owed.
 */
#include "level/boosters/GiftBooster.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/rewards/GiftText.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/TickBase.h"

DESCRIBE(GiftBoosterPopup, GiftBooster, GiftBoosterNameText)

static const std::string gift = "Gift booster";

struct GiftOfLevel {
  int Level = 0;
  PlayerPrefsEnums Given{};  // 1 once it has been
  GiftType Tool = GiftType::None;
};
DESCRIBE(GiftOfLevel, Level, Given, Tool)

// In the frame that stores the win: from then on the player may close the game. A new phone knows only how far he is.
class TickOweGiftBooster : public TickBase {
  Routine Tick() override {
    for (auto& [level, given, tool] : Gifts) {
      // This has to run before LastOpenedLevel is raised for the win: for level 5 a stored 4 means
      // a first win, a stored 5 a repeated one.
      bool isFirstWin = StaticPlayerPref::CurrentLevel() == level && StaticPlayerPref::LastOpenedLevel() < level;
      if (!isFirstWin || PlayerPrefsManager::GetPrefValue<bool>(given)) continue;
      // Marked and owed without a wait between, so the routine can't be stopped with only one of
      // the two done.
      PlayerPrefsManager::SetPrefValue(given, 1);
      Goods::OweWithProgress(gift, {{tool, Amount}});
    }
    co_return;
  }

 public:
  std::vector<GiftOfLevel> Gifts;
  int Amount = 3;
};
DESCRIBE(TickOweGiftBooster, Gifts, Amount)

class TickCheckGiftBooster : public TickBase {
  Routine Tick() override {
    auto owed = Goods::Owed(gift);
    auto windows = WindowManager::Instance;
    auto popup = windows ? windows->giftBoosterPopup : nullptr;
    // Written in both cases, so it is also cleared when there is no popup or no debt.
    GameRelevantDatas::Instance->GiftBoosterLevel = popup && !owed.empty();
    if (!GameRelevantDatas::Instance->GiftBoosterLevel) co_return;
    // The check above guarantees a first entry. The popup shows that one alone, though Give later
    // works on the whole key.
    popup->Get<GiftBoosterPopup>()->Show(owed[0].type);
    windows->OpenWindow(popup, WindowOpenOrders::NormalPriority, false, false, true);
  }
};
DESCRIBE(TickCheckGiftBooster)

void GiftBoosterPopup::Show(GiftType tool) {
  GiftBooster->Sprite = ToIcon(tool);
  GiftBoosterNameText->Key = GiftText::Of(tool).Name;
}

// The tap only closes the window. The giving hangs on the closing itself, so it also follows when
// the window is closed in another way.
static auto take = Pressed(Buttons::Button_Gift_Booster).Always([](Ref<Object>) {
  WindowManager::Instance->CloseWindow(WindowManager::Instance->giftBoosterPopup);
});

static Routine ShowWin(Running giving) {
  co_await giving;
  // Looked up only after the wait, because the level may have been left while the gift was on its
  // way.
  auto play = GameRelevantDatas::Instance;
  if (!play || SceneManagement::IsSceneChanging()) co_return;
  WindowManager::Instance->OpenWindow(play->SelectGameWinPopup(), WindowOpenOrders::TopPriority, false, false, true);
  play->GameWinStarActivePopup();
}

static auto leadOn = Closed(Popups::Popup_BoosterGift).Always([](Ref<Object> window, WindowEnd how) {
  bool isLevelLeft =
      !GameRelevantDatas::Instance || !window || how == WindowEnd::SceneChange || SceneManagement::IsSceneChanging();
  if (isLevelLeft) return;  // the map gives it
  auto picture = window->Get<GiftBoosterPopup>()->GiftBooster->object;
  // Run by the WindowManager and not by the popup, which is just closing. Give is called first,
  // and ShowWin then waits for what it returns.
  WindowManager::Instance->Run(ShowWin(Goods::Give(gift, {&InOutRules::gameInAppInOutRule, picture})));
});
