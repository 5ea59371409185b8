// A team mate, or the player himself, asks for lives. A button sends one.
#pragma once
#include "engine/Interface.h"
#include "engine/Task.h"
#include "engine/Text.h"
#include "engine/Tween.h"
#include "online/teams/FreePlayRequest.h"

struct FreePlayRequestUiStyle {
  Sprite sprite;
  Color outline;
};

class FreePlayRequestUi : public Component {
 public:
  void SetData(FreePlayRequest shown);
  Task<> SendHelpAsync();

 private:
  void ShowProgress(bool isSame);

  Ref<Picture> background;
  Sprite otherSprite, ownSprite;
  Ref<Label> ownerDisplayNameText, keyText;
  Ref<Frame> bar;
  float otherWidth = 300, ownWidth = 640;  // of the bar: the player's own row has no button
  Ref<Picture> progressBar;
  Ref<Button> helpButton;
  Ref<Picture> helpButtonImage;
  Ref<Label> helpButtonText;
  Ref<Object> busySpinner;
  FreePlayRequestUiStyle canHelpUiStyle, alreadyHelpedUiStyle;
  FreePlayRequest Request;
  Tween filling;
};
