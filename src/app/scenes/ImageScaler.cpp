/*
 * Sizes the image along a curve, forwards to grow and backwards to shrink. Each start stops the
 * scaling before it, so two never write the size at once, and `scaling` is what others wait for.
 */
#include "app/scenes/ImageScaler.h"

DESCRIBE(ImageScaler, image, curve, Scale, ScaleReverse, ScaleReverseIfVisible, ResetScale)

Running ImageScaler::Scale(float seconds, float delay) {
  scaling.Stop();
  return scaling = Run(ScaleAlong(seconds, delay, false));
}
Running ImageScaler::ScaleReverse(float seconds, float delay) {
  scaling.Stop();
  return scaling = Run(ScaleAlong(seconds, delay, true));
}
Running ImageScaler::ScaleReverseIfVisible(float seconds, float delay) {
  // The way back begins at the curve's end, so an image that is already gone would pop up again.
  if (image->LocalScale().x >= 0.01f) return ScaleReverse(seconds, delay);
  scaling.Stop();  // it would still grow
  return {};
}
void ImageScaler::ResetScale() {
  if (image->LocalScale().x < 0.02f) image->SetLocalScale({});
}

Routine ImageScaler::ScaleAlong(float seconds, float delay, bool isReverse) {
  co_await Seconds(delay);
  for (float part = 0; part < 1; part += Time::Delta() / seconds) {
    float size = curve.At(isReverse ? 1 - part : part);
    image->SetLocalScale({size, size});
    co_await NextFrame();
  }
  // The loop leaves before it has drawn the end, so the last size is set here exactly.
  float size = curve.At(isReverse ? 0 : 1);
  image->SetLocalScale({size, size});
}
