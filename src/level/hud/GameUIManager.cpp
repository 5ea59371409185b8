/*
 * Drives the interface around the game: coin and life bars, banners, the way from a window to the
 * next page, and the goal row of the classic levels. Other parts reach it mostly through slots and
 * events that OnEnabled fills, so they need no reference to it. What takes time is a private
 * routine, started by a public method that hands back its Running or keeps it. Many parts of the
 * interface may be absent in a scene and are then skipped.
 */
#include "level/hud/GameUIManager.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/RewardSlots.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Input.h"
#include "foundation/common/TweenSequence.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/text/Currency.h"
#include "foundation/text/Localization.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"

DESCRIBE(GameUIManager, coinText, Map_Bar_Top_Coin_Text, LevelTopCoinImage, MapTopCoinImage, Bar_Top_Coin,
         Bar_Top_Coin_Text, coinBarPlusIcon, notEnoughCoinText, Coin, coinBarButton1, coinBarButton2, LifeGrey,
         LifeGreen, lifeBarButton1, lifeBarButton2, Grey, Green, LifeBarHeart, Text_Last5Moves, Text_OutOfMovesCor,
         Text_TapToSkip, WinScreenParticles, Last5MovesText, ForHarvestInOutButtonTweenSequences, BarMovesText,
         BarMovesTextShadow, GoalObjectsImages, GoalObjectsTexts, GoalObjectsTicks, GoalInoutImages,
         ActiveCoinInOutParticles, openTryAgain, checkConceptChange, activateConceptChange, _waitForCoinUpdateTrigger,
         buttonsDeactive, UpdateCoinCount, TriggerUpdateCoinTextOverTime, ActivateCoinBar, DeactivateActiveButtons,
         ActivateDeactiveButtons, StartLast5MovesCor, StartOutOfMovesCor, NotEnoughCoinAnimationRoutine, ToggleTopBar,
         DeactivateCoinBar, CloseInGameTopBarCoin, CoinBarInAppStoreButtonControl, LifeBarLifeShopButtonControl,
         MakeMapButtonsGoOut, MakeMapButtonsGoIn, LerpToPage, UpdateBarMovesText, UpdateGoalObjectCount)

static constexpr float bannerSeconds = 2;

void GameUIManager::OnEnabled() {
  PlayerPrefsActions::ShowCoins.Add(this, &GameUIManager::ShowCoins);
  PlayerPrefsActions::LastOpenedLevelChanged.Add(this, [this](int) { checkConceptChange = true; });
  RewardSlots::CoinImage.Add(this, [] { return CoinBarCoinImageTransform(); });
  RewardSlots::LifeHeart.Add(this, [this] { return LifeBarHeart; });
  RewardSlots::QueueCoinCountUp.Add(
      this, [this](int from, int to, float seconds) { QueueUpdateCoinTextOverTime(from, to, seconds); });
  RewardSlots::ReleaseCoinCountUp.Add(this, &GameUIManager::TriggerUpdateCoinTextOverTime);
  LevelSlots::HideTopCoinBar.Add(this, &GameUIManager::CloseInGameTopBarCoin);
  LevelSlots::AreHarvestCoinsFlying.Add(this, [this] { return ActiveCoinInOutParticles; });
  // The play data is looked up after each scene load, since a scene may have none; then there is
  // no banner for the last moves.
  SceneManagement::SceneLoaded.Add(this, [this](SceneType) {
    if (auto play = GameRelevantDatas::Instance) play->OnLast5Moves.Add(this, [this] { StartLast5MovesCor(); });
  });
}

// --- coins
void GameUIManager::ShowCoins(int coins) {
  for (auto& label : {coinText, Map_Bar_Top_Coin_Text, Bar_Top_Coin_Text})
    if (label) label->Text = CurrencyText(coins);
}
void GameUIManager::UpdateCoinCount() { ShowCoins(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal)); }

Running GameUIManager::QueueUpdateCoinTextOverTime(int initialAmount, int targetAmount, float duration,
                                                   Function<void()> onStart, Function<void()> onComplete) {
  return Run(CountCoinsUp(initialAmount, targetAmount, duration, std::move(onStart), std::move(onComplete)));
}

// Counts the labels from one amount to the other. onStart runs at once, before the wait, so it
// tells that the count is queued and not that the numbers move. The count then holds while
// _waitForCoinUpdateTrigger is set.
Routine GameUIManager::CountCoinsUp(int initialAmount, int targetAmount, float duration, Function<void()> onStart,
                                    Function<void()> onComplete) {
  if (onStart) onStart();
  while (_waitForCoinUpdateTrigger) co_await NextFrame();
  ShowCoins(initialAmount);
  co_await NextFrame();
  // The share of time passed gives the number: from 100 to 200 in 2 seconds, 0.5 seconds show 125.
  // With a duration of 0 the loop is skipped, so nothing is divided by it.
  for (float passed = Time::Delta(); passed < duration; passed += Time::Delta()) {
    ShowCoins(int(std::nearbyint(Mix<double>(initialAmount, targetAmount, passed / duration))));
    co_await NextFrame();
  }
  if (onComplete) onComplete();
  // Rounding and frame times rarely hit the end exactly, so the target is set outright. It comes
  // after onComplete and so replaces a number that the callback may have shown.
  ShowCoins(targetAmount);
  _waitForCoinUpdateTrigger = true;  // for those that are queued from now on
}

Ref<Object> GameUIManager::CoinBarCoinImageTransform() {
  // The level's coin counts only if all its parents are active too; otherwise coins would fly to a
  // bar that can't be seen. It is chosen anew at each call, as the bars come and go.
  auto inLevel = Instance->LevelTopCoinImage;
  return inLevel && inLevel->IsActiveInTree() ? inLevel : Instance->MapTopCoinImage;
}
Vector2 GameUIManager::CoinBarCoinImagePosition() {
  auto image = CoinBarCoinImageTransform();
  return image ? image->Position() : Vector2();
}

Running GameUIManager::NotEnoughCoinAnimationRoutine() { return Run(ShowNotEnoughCoins()); }
Routine GameUIManager::ShowNotEnoughCoins() {
  if (!notEnoughCoinText) co_return;
  notEnoughCoinText->SetActive(true);
  auto movement = notEnoughCoinText->Get<TweenSequence>();
  // The text stays for as long as its sequence 0 lasts; without a movement the wait is zero.
  co_await Seconds(movement ? movement->GetSequenceDuration(0) : 0);
  notEnoughCoinText->SetActive(false);
}

// --- what can be seen and pressed
static void SetUsable(std::initializer_list<Ref<Button>> buttons, bool isUsable) {
  for (auto& button : buttons)
    if (button) button->IsUsable = isUsable;
}

void GameUIManager::ToggleTopBar(bool isUsable) {
  SetUsable({Coin, coinBarButton1, coinBarButton2, LifeGrey, LifeGreen}, isUsable);
  if (auto picture = Coin ? Coin->Get<Picture>() : nullptr) picture->Sprite = isUsable ? Green : Grey;
}
// Static, so it can be called while there is no interface, and does nothing then.
void GameUIManager::ShowWayToStore(bool isShown) {
  if (!Instance) return;
  auto& hud = *Instance;
  auto onMap = hud.Coin ? hud.Coin->object : Ref<Object>();
  auto overLevel = hud.Bar_Top_Coin ? hud.Bar_Top_Coin->Child("Plus") : Ref<Object>();
  for (auto& plus : {onMap, hud.coinBarPlusIcon, overLevel})
    if (plus) plus->SetActive(isShown);
}
void GameUIManager::CoinBarInAppStoreButtonControl(bool isInteractable) {
  Log::Info("Coin bar button Interactable {0}", isInteractable ? "True" : "False");
  SetUsable({coinBarButton1, coinBarButton2}, isInteractable);
}
void GameUIManager::LifeBarLifeShopButtonControl(bool isInteractable) {
  Log::Info("Life bar button Interactable {0}", isInteractable ? "True" : "False");
  SetUsable({lifeBarButton1, lifeBarButton2}, isInteractable);
}

// Does nothing on the map. Elsewhere the bar shows only in a level, even if asked for, and the
// plus is its opposite: in a level, true shows the bar without the plus, false hides the bar and
// turns the plus on.
void GameUIManager::ActivateCoinBar(bool isActive) {
  auto scenes = SceneManagement::Instance;
  if (!scenes || SceneManagement::IsCurrentSceneMap()) return;
  bool isShown = isActive && SceneManagement::IsCurrentSceneLevel();
  if (!scenes->mapSceneStatics.empty()) scenes->mapSceneStatics[0]->SetActive(isShown);
  if (coinBarPlusIcon) coinBarPlusIcon->SetActive(!isShown);
}
Running GameUIManager::DeactivateCoinBar() { return Run(HideCoinBarLater()); }
Routine GameUIManager::HideCoinBarLater() {
  // Hiding waits until InOutManager reports its flights finished, so the bar isn't taken away
  // under them.
  co_await Until(&InOutManager::GetInOutFinished);
  ActivateCoinBar(false);
}
void GameUIManager::OpenInGameTopBarCoin() {
  // The stored total is read before the bar appears, so it doesn't come up with an old number.
  UpdateCoinCount();
  if (Bar_Top_Coin) Bar_Top_Coin->SetActive(true);
}
void GameUIManager::CloseInGameTopBarCoin() {
  if (Bar_Top_Coin) Bar_Top_Coin->SetActive(false);
}

void GameUIManager::DeactivateActiveButtons() {
  // If the pointer is off already, buttonsDeactive isn't set, so ActivateDeactiveButtons won't
  // turn on what was turned off elsewhere. Calls don't nest: after two of these, one activation is
  // enough.
  if (!Pointer::IsEnabled()) return;
  Log::Info("All buttons de-activated!");
  Pointer::SetEnabled(false);
  buttonsDeactive = true;
}
void GameUIManager::ActivateDeactiveButtons() {
  // Reads and clears the mark in one step, so a second call does nothing.
  if (!std::exchange(buttonsDeactive, false)) return;
  Pointer::SetEnabled(true);
  Log::Info("All buttons activated!");
}

void GameUIManager::PlayMapButtons(int sequence) {
  for (auto& movement : ForHarvestInOutButtonTweenSequences)
    if (movement) movement->StartSequence(sequence);
}

// --- banners
Running GameUIManager::StartLast5MovesCor() { return Run(ShowLast5Moves()); }
Routine GameUIManager::ShowLast5Moves() {
  if (!Text_Last5Moves) co_return;
  if (auto play = GameRelevantDatas::Instance; play && Last5MovesText) Last5MovesText->UpdateText(play->MoveAmount);
  Text_Last5Moves->SetActive(true);
  // The banner leaves after its two seconds, or earlier once the level is won.
  for (float left = bannerSeconds; left > 0 && !GameStateManager::IsWon(); left -= Time::Delta()) co_await NextFrame();
  Text_Last5Moves->SetActive(false);
}

void GameUIManager::StartOutOfMovesCor() {
  // An older run has to end first, or it would hide the new banner too soon: started again after
  // 1.5 seconds, the banner would be gone half a second later.
  outOfMoves.Stop();
  outOfMoves = Run(ShowOutOfMoves());
}
void GameUIManager::StopOutOfMovesCor() {
  outOfMoves.Stop();
  // A stopped routine doesn't reach its last line, so the banner is hidden here.
  if (Text_OutOfMovesCor) Text_OutOfMovesCor->SetActive(false);
}
Routine GameUIManager::ShowOutOfMoves() {
  if (!Text_OutOfMovesCor) co_return;
  Text_OutOfMovesCor->SetActive(true);
  co_await Seconds(bannerSeconds);
  Text_OutOfMovesCor->SetActive(false);
}

// --- windows
Running GameUIManager::LerpToPage(int page, Ref<Object> window) { return Run(CloseAndTurnTo(page, window)); }
// Closes the window and turns the page only when the popup reports that it is completely closed.
// The popup is checked again in each frame, so an emptied reference ends the wait as well.
Routine GameUIManager::CloseAndTurnTo(int page, Ref<Object> window) {
  if (auto popup = window ? window->Get<PopupEnums>() : nullptr) {
    WindowManager::Instance->CloseWindow(window);
    while (popup && !popup->GetPopupCompletelyClosed()) co_await NextFrame();
  } else {
    Log::Error("Window has not PopupEnums!");
  }
  // Reached without a popup too: the error is logged, but the page still turns.
  LevelSlots::LerpToPage.Raise(page);
}

Running GameUIManager::PerformLevelWinRateUsActions(Ref<Object> buttonInPopup) {
  return Run(OpenWinPopupAfter(buttonInPopup));
}
// Asks the popup around the button to close and opens the win popup in the same step, without
// waiting for the first to be gone. The frame at the end only makes the Running last a little
// longer for whoever waits on it.
Routine GameUIManager::OpenWinPopupAfter(Ref<Object> buttonInPopup) {
  if (auto popup = buttonInPopup->GetInParents<PopupEnums>()) WindowManager::Instance->CloseWindow(popup->object);
  ButtonListenerManager::OpenWinPopup();
  co_await NextFrame();
}

// --- the classic levels
void GameUIManager::UpdateBarMovesText(const std::string& text) {
  for (auto& label : {BarMovesText, BarMovesTextShadow})
    if (label) label->Text = text;
}

// Image, text and tick of a goal share one index, so each image needs both others. An empty sprite
// hides the whole place through its parent; a real one also resets the place to number without
// tick.
void GameUIManager::UpdateGoalObjectImage(int index, Sprite sprite) {
  if (index >= int(GoalObjectsImages.size())) return;
  auto image = GoalObjectsImages[index];
  image->object->Parent()->SetActive(bool(sprite));
  if (!sprite) return;
  GoalObjectsTexts[index]->object->SetActive(true);
  GoalObjectsTicks[index]->SetActive(false);
  image->Sprite = sprite;
}
void GameUIManager::UpdateGoalObjectCount(int index, int count) {
  // A hidden place ignores its count, so the image has to be set first.
  bool isShown = index < int(GoalObjectsImages.size()) && GoalObjectsImages[index]->object->IsActiveInTree();
  if (!isShown) return;
  GoalObjectsTexts[index]->Text = Format("{0}", count);
  // At 0 the tick takes the place of the number; a count above 0 brings the number back.
  GoalObjectsTexts[index]->object->SetActive(count != 0);
  GoalObjectsTicks[index]->SetActive(count == 0);
}
void GameUIManager::UpdateGoalInoutImage(int index, Sprite sprite) {
  if (!sprite) return;
  // Goals may come in any order: index 2 on an empty list makes three entries, the first two still
  // without a sprite.
  if (index >= int(GoalInoutImages.size())) GoalInoutImages.resize(std::size_t(index) + 1);
  GoalInoutImages[index] = sprite;
}
