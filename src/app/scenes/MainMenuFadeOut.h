// The picture over the whole screen that fades to black and clears again.
#pragma once
#include "engine/Drawing.h"
#include "engine/Tween.h"

class MainMenuFadeOut : public SceneSingleton<MainMenuFadeOut> {
 public:
  float FadeOutTime = 0.5f;  // seconds
  Ref<Picture> FadeOutImage;
  Ease easeDefault = Ease::OutCubic;
  bool fadeInStart = false;  // the game begins black and clears

  Running Fade(Color from, Color to, Ease ease);  // in place of one that is going on
  Running FadeBlack();
  Running FadeClear(Ease ease);
  Running FadeClearIfVisible(Ease ease);  // if all is black
  Running WaitForFade() const { return fade; }

 private:
  void OnStart() override;
  Routine Blend(Color from, Color to, Ease ease);
  Running fade;
};
