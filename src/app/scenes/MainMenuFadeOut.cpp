/*
 * Blends one picture between two colours, by default between black and clear. Each fade goes
 * through Fade, which stops the one before, so two never write the colour at once. Blend then
 * works frame by frame.
 */
#include "app/scenes/MainMenuFadeOut.h"

DESCRIBE(MainMenuFadeOut, FadeOutTime, FadeOutImage, easeDefault, fadeInStart, FadeBlack, FadeClear, FadeClearIfVisible)

static const Color clear{0, 0, 0, 0};

void MainMenuFadeOut::OnStart() {
  if (!fadeInStart) return;
  FadeOutImage->object->SetActive(true);
  FadeClear(Ease::Linear);
}

Running MainMenuFadeOut::FadeBlack() { return Fade(clear, Black, easeDefault); }
Running MainMenuFadeOut::FadeClear(Ease ease) { return Fade(Black, clear, ease); }
Running MainMenuFadeOut::FadeClearIfVisible(Ease ease) {
  // In the middle of a fade the colour isn't quite black, so that fade runs on instead of jumping
  // back to black.
  bool isBlack = FadeOutImage->IsEnabled() && FadeOutImage->Color == Black;
  return isBlack ? FadeClear(ease) : Running();
}

Running MainMenuFadeOut::Fade(Color from, Color to, Ease ease) {
  fade.Stop();
  return fade = Run(Blend(from, to, ease));
}

Routine MainMenuFadeOut::Blend(Color from, Color to, Ease ease) {
  FadeOutImage->SetEnabled(true);
  for (float part = 0; part < 1; part += Time::Delta() / FadeOutTime) {
    FadeOutImage->Color = Mix(from, to, EaseAt(ease, part));
    co_await NextFrame();
  }
  FadeOutImage->Color = to;
  // Only an opaque end keeps the picture enabled; a clear one needn't be drawn.
  FadeOutImage->SetEnabled(to.a > 0.999f);
}
