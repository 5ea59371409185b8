// The window before a mini game, on the map and, after the chick was lost, in the game. Who skips the game can play the
// level that it stands before.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Interface.h"
#include "engine/Text.h"

class MiniGameMenuPlayPopup : public PopupEnums {
 public:
  Ref<Button> levelPlayButton, skipButton, closeButton;
  Ref<Label> descriptionText;
  Ref<Object> MiniGameType_ImageGroup;  // the picture goes here

  void PlayCurrentMiniGameLevel();  // once, however often it is called
  void SkipCurrentMiniGameLevel();

 private:
  void OnStart() override;
  void OnShown() override;
  void OnDisabled() override;
  void ToggleButtonInteractions(bool isUsable);
  Routine LoadMiniGame();

  bool _isOpeningLevel = false;
  double shownAt = 0;
  Ref<Object> _instantiatedImageObject;
};
