// The windows of a mini game, which are made when they open. The one that was opened last is seen; when it closes, the
// one before it comes back.
#pragma once
#include "engine/Component.h"
#include "engine/Content.h"

class MiniGamePopupManager : public SceneSingleton<MiniGamePopupManager> {
 public:
  void OpenPopup(Template popup);  // unless it is open
  void ClosePopup();               // the last one
  void CloseAllPopups();
  bool IsOpen(Template popup) const;
  Routine StartPreWinPopupAnimations();  // what follows a win; ends when the player has closed it all

  void ExitMiniGame();         // asks first, if the game is being played. It stands still meanwhile
  void MiniGameCloseButton();  // the player stays

  Template minigamePopupQuit, minigameTryAgain;
  Ref<Object> window;      // holds them
  Ref<Object> backGround;  // dims the game behind them
  Ref<Object> bars;        // of the game: clock, goal and pause button

 private:
  void OnUpdate() override;
  void ShowTop();
  Routine ShowSoon();

  struct Popup {
    Template kind;
    Ref<Object> copy;  // from its first showing on
  };
  std::vector<Popup> popupStack;
  Running showing;
  double changedAt = -1;  // when a window was shown or went
};
