// The bars of levels and of the map, for all who show something there: the coin counter, banners, and the one switch
// for all buttons. A widget that a bar doesn't have yet is none, and what concerns it does nothing.
#pragma once
#include "engine/View.h"

class Localization;
class TweenSequence;

class GameUIManager : public SceneSingleton<GameUIManager> {
 public:
  // --- coins. While some fly in, the counter runs from one number to the other as soon as the first has landed.
  void UpdateCoinCount();  // to what is stored
  Running QueueUpdateCoinTextOverTime(int initialAmount, int targetAmount, float duration,
                                      Function<void()> onStart = {}, Function<void()> onComplete = {});
  void TriggerUpdateCoinTextOverTime() { _waitForCoinUpdateTrigger = false; }
  static Ref<Object> CoinBarCoinImageTransform();  // where coins land
  static Vector2 CoinBarCoinImagePosition();
  Running NotEnoughCoinAnimationRoutine();

  // --- what of the bars can be seen and pressed
  void ToggleTopBar(bool isUsable);
  void ActivateCoinBar(bool isActive);  // that of the map, over a level
  Running DeactivateCoinBar();          // when all rewards have landed
  void OpenInGameTopBarCoin();
  void CloseInGameTopBarCoin();
  static void ShowWayToStore(bool isShown);  // the plus beside coins
  void CoinBarInAppStoreButtonControl(bool isInteractable);
  void LifeBarLifeShopButtonControl(bool isInteractable);
  void DeactivateActiveButtons();  // all buttons of the game
  void ActivateDeactiveButtons();  // if the above has switched them off
  void MakeMapButtonsGoOut() { PlayMapButtons(1); }
  void MakeMapButtonsGoIn() { PlayMapButtons(0); }

  // --- banners
  Running StartLast5MovesCor();
  void StartOutOfMovesCor();
  void StopOutOfMovesCor();

  // --- windows
  Running LerpToPage(int page, Ref<Object> window);                 // of the home screen, when the window has closed
  Running PerformLevelWinRateUsActions(Ref<Object> buttonInPopup);  // on to the window of the won level

  // --- moves and goals of the classic levels
  void UpdateBarMovesText(const std::string& text);
  void UpdateGoalObjectImage(int index, Sprite sprite);  // without a sprite the goal's place is empty
  void UpdateGoalObjectCount(int index, int count);
  void UpdateGoalInoutImage(int index, Sprite sprite);  // what flies there

  Ref<Label> coinText, Map_Bar_Top_Coin_Text;
  Ref<Object> LevelTopCoinImage, MapTopCoinImage;
  Ref<Object> Bar_Top_Coin;  // over the windows of a level
  Ref<Label> Bar_Top_Coin_Text;
  Ref<Object> coinBarPlusIcon, notEnoughCoinText;
  Ref<Button> Coin, coinBarButton1, coinBarButton2;
  Ref<Button> LifeGrey, LifeGreen, lifeBarButton1, lifeBarButton2;
  Sprite Grey, Green;  // of the coin button
  Ref<Object> LifeBarHeart;
  Ref<Object> Text_Last5Moves, Text_OutOfMovesCor, Text_TapToSkip;
  Ref<Object> WinScreenParticles;  // confetti over a won level
  Ref<Localization> Last5MovesText;
  std::vector<Ref<TweenSequence>> ForHarvestInOutButtonTweenSequences;

  Ref<Label> BarMovesText, BarMovesTextShadow;
  std::vector<Ref<Picture>> GoalObjectsImages;
  std::vector<Ref<Label>> GoalObjectsTexts;
  std::vector<Ref<Object>> GoalObjectsTicks;
  std::vector<Sprite> GoalInoutImages;

  // --- what features leave here for each other
  bool ActiveCoinInOutParticles = false;  // harvested coins fly
  bool openTryAgain = false;              // a lost level is offered once more
  bool checkConceptChange = false;        // the player has come a level further
  int activateConceptChange = -1;

 private:
  void OnEnabled() override;
  void OnStart() override { UpdateCoinCount(); }
  void ShowCoins(int coins);
  void PlayMapButtons(int sequence);
  Routine CountCoinsUp(int initialAmount, int targetAmount, float duration, Function<void()> onStart,
                       Function<void()> onComplete);
  Routine ShowNotEnoughCoins();
  Routine HideCoinBarLater();
  Routine ShowLast5Moves();
  Routine ShowOutOfMoves();
  Routine CloseAndTurnTo(int page, Ref<Object> window);
  Routine OpenWinPopupAfter(Ref<Object> buttonInPopup);

  bool _waitForCoinUpdateTrigger = true;
  bool buttonsDeactive = false;
  Running outOfMoves;
};
