/*
 * Sells lives, offers some for a video and hands out those in the bank. The button event leads to
 * the map page if need be, then opens the shop if lives are missing and not unlimited. Both
 * windows redraw from the LifeData they hear through LifeView. Bought and earned lives are first
 * owed to Goods and then given under the same name, while those from the bank go straight through
 * LifeController. Leaving the bank leads on to a level's window or back to the shop.
 */
#include "liveops/events/LifeShopPopup.h"

#include "ads/AdsManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/flyins/RewardSlots.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/text/AnimatedText.h"
#include "foundation/text/Currency.h"
#include "foundation/text/Localization.h"
#include "level/hud/GameUIManager.h"
#include "liveops/events/LifeController.h"
#include "liveops/events/LifeView.h"
#include "map/ScrollMenu.h"

DESCRIBE(LifeShopPopup, title, buyButton, buyButtonText, activeLifeBankButton, passiveLifeBankButton, lifeBankBadge,
         lifeBankCount, rewardedVideoButton, rewardedGiftCount, Hearts, LitHeart, UnlitHeart, Lamb, CalmLamb, SadLamb,
         Buy, WatchVideo, OpenLifeBank, ShowTeamHint)
DESCRIBE(LifeBankPopup, currentLifeText, lifeBankText, activeAddLifeButton, passiveAddLifeButton, askForLivesButton,
         lifeCountHolder, TransferLives, Close)

// --- the way to it, which leads over the map
static void TryOpenLifeShopPopup(Ref<Object> button) {
  auto& windows = *WindowManager::Instance;
  if (LifeController::Instance->CanOpenLifeShop()) {
    // The window on top makes room first; the shop then opens at normal priority.
    if (windows.activeWindow) windows.CloseWindow(windows.activeWindow);
    windows.OpenWindow(windows.LifeShop, WindowOpenOrders::NormalPriority);
  } else if (auto messages = AnimatedTextProvider::Instance; messages && button) {
    messages->DisplayLocalized("livesFull", button->Position());
  }
}

static Routine OpenLifeShop(Ref<Object> button) {
  auto pager = ScrollMenu::Instance;
  // Pages are turned outside a level only. The wait comes before the question whether the shop may
  // open, so lives that return meanwhile count.
  bool isOnOtherPage = pager && !SceneManagement::IsCurrentSceneLevel() && pager->GetCurrentPageNumber() != MapPage;
  if (isOnOtherPage) co_await pager->LerpToPage(MapPage);
  TryOpenLifeShopPopup(button);
}
static auto openShop = Pressed(Buttons::Button_OpenLifeShop).Always([](Ref<Object> button) {
  WindowManager::Instance->Run(OpenLifeShop(button));
});

// --- the shop
void LifeShopPopup::OnShown() {
  price = EditorClassInitializer::Instance->CurrentSink().lifeShop;
  buyButtonText->Text = CurrencyText(price);
  // Listening starts before InvokeEvents, so that what the view raises there already fills the
  // window.
  LifeView::LifeDataChanged.Add(this, &LifeShopPopup::OnLifeDataChanged);
  if (auto view = LifeView::Instance) view->InvokeEvents();
  auto bars = GameUIManager::Instance;
  if (bars && SceneManagement::IsCurrentSceneLevel()) bars->OpenInGameTopBarCoin();
}

void LifeShopPopup::OnDisabled() {
  LevelSlots::HideTopCoinBar.Raise();
  PopupEnums::OnDisabled();
}

// All four must hold: no life left, a segment above 0, the free level's answer and a video that is
// ready.
static bool IsVideoOffered(int lives) {
  return lives == 0 && LevelAnalytics::CurrentSegmentID.Ask() > 0 && LevelAnalytics::FreeLevelAtMenuPlay.Ask() &&
         AdsManager::IsRewardedVideoReady();
}

// It leaves when they are full, also from under the window in which the season pass was bought.
static auto full = LifeController::LifeDataChanged.Always([] {
  // Runs after each save of the lives, so it closes the shop whichever way they were filled, and
  // also when they become unlimited.
  if (LifeController::Instance->CanOpenLifeShop()) return;
  auto windows = WindowManager::Instance;
  if (windows && windows->IsOpen(windows->LifeShop)) windows->CloseWindow(windows->LifeShop);
});

void LifeShopPopup::OnLifeDataChanged(LifeData lives) {
  title->Key = lives.Life == 0 ? "noLives" : "lives";
  Lamb->Sprite = lives.Life == 0 ? SadLamb : CalmLamb;
  // A team member sees the active button even with an empty bank; the badge needs lives in it.
  bool hasBank = lives.LifeBankAmount > 0 || IsInTeam.Ask();
  activeLifeBankButton->SetActive(hasBank);
  passiveLifeBankButton->SetActive(!hasBank);
  lifeBankBadge->SetActive(lives.LifeBankAmount > 0);
  lifeBankCount->Text = Format("{0}", lives.LifeBankAmount);
  rewardedVideoButton->SetActive(IsVideoOffered(lives.Life));
  // With 8 hearts, a maximum of 5 and 3 lives, five are shown and three of them lit. Lives beyond
  // the number of hearts can't be seen.
  for (int i = 0; i < int(Hearts.size()); ++i) {
    Hearts[i]->object->SetActive(i < LifeController::Instance->MaxLife);
    Hearts[i]->Sprite = i < lives.Life ? LitHeart : UnlitHeart;
  }
}

// Owing and giving are apart because a video does them in two callbacks. Both must use the same
// name, by which Goods finds the debt.
static void OweLives(int amount) { Goods::Owe("LifeShop", {{GiftType::SingleLife, amount}}); }
static void GiveLives(Ref<Object> from) { Goods::Give("LifeShop", {&InOutRules::lifeShopSingleLifeInOutRule, from}); }

void LifeShopPopup::Buy() {
  if (!LifeController::Instance->CanOpenLifeShop()) return;  // they are full: a second tap while it closes
  // Nothing is owed unless the price was paid; otherwise the player is led to the purchases.
  if (!Goods::Pay(price)) return Pressed(Buttons::Button_Inapp_Show).Raise({});
  // The price is the same for one missing life as for four. LifeAmount refills first, so a life
  // that has just come back isn't owed.
  OweLives(LifeController::Instance->MaxLife - LifeController::Instance->LifeAmount());
  GiveLives(buyButton->object);
}

void LifeShopPopup::WatchVideo() {
  // Both callbacks take copies of what they need, since this window is told to close right after
  // the video is asked for.
  auto paid = [amount = rewardedGiftCount] {
    EventManager::AdjustEvent(Milestone::LifeShopVideo);
    OweLives(amount);
  };
  auto earned = [from = rewardedVideoButton] { GiveLives(from); };
  AdsManager::ShowRewardedVideo("RewardedVideo_LiveShop", earned, {}, paid);
  WindowManager::Instance->CloseWindow(object);
}

void LifeShopPopup::OpenLifeBank() {
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.LifeBank(), WindowOpenOrders::TopPriority);
  windows.CloseWindow(object);
}

void LifeShopPopup::ShowTeamHint() {
  AnimatedTextProvider::Instance->DisplayLocalized("joinATeam", passiveLifeBankButton->Position());
}

// --- the bank
void LifeBankPopup::OnShown() {
  LifeView::LifeDataChanged.Add(this, &LifeBankPopup::Show);
  // Shows the present state at once instead of waiting for the next change.
  Show(RewardSlots::CurrentLives.Ask());
  // Remembered for Close, which compares with it to see whether lives were gained while the window
  // was open.
  lifeCountHolder = LifeController::Instance->LifeAmount();
  askForLivesButton->SetActive(SceneManagement::IsCurrentSceneMap());
}

void LifeBankPopup::Show(LifeData lives) {
  currentLifeText->Text = Format("{0}", lives.LifeBankAmount);
  lifeBankText->Get<Localization>()->UpdateText(lives.LifeBankAmount);
  // Looks at the maximum alone: lives in the bank can be taken while lives are unlimited, if some
  // are missing.
  bool canTake = lives.LifeBankAmount > 0 && lives.Life < LifeController::Instance->MaxLife;
  activeAddLifeButton->object->SetActive(canTake);
  passiveAddLifeButton->object->SetActive(!canTake);
}

void LifeBankPopup::TransferLives() { LifeController::Instance->TransferLivesFromBank(); }

void LifeBankPopup::Close() {
  auto& windows = *WindowManager::Instance;
  auto& lives = *LifeController::Instance;
  // LifeAmount refills, so it must come before Life is read; a life returned by time counts like
  // one from the bank. Opened with 0 and left with 2, the way leads to the level; opened and left
  // with 2 of 5, to the shop.
  bool canPlay = lives.LifeAmount() >= lives.MaxLife || lives.Life > lifeCountHolder;
  if (canPlay) {
    auto next = LevelSlots::GetCorrectMenuPlay.Ask(StaticPlayerPref::CurrentLevel());
    windows.OpenWindow(next, WindowOpenOrders::NormalPriority);
  } else {
    windows.OpenWindow(windows.LifeShop, WindowOpenOrders::TopPriority);  // a level's window may wait below
  }
  // The next window is opened before this one closes, as in OpenLifeBank.
  windows.CloseWindow(object);
}
