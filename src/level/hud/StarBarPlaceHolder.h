// The bar that the score fills, with its three stars.
#pragma once
#include "engine/Tween.h"
#include "engine/View.h"

class StarBarPlaceHolder : public SceneSingleton<StarBarPlaceHolder> {
 public:
  void ResetStars();
  void SetStarBarFillAmount(float amount);  // from 0 to 1; the bar gets there in a moment
  void IncreaseStarBarFillAmount(float amount) { SetStarBarFillAmount(filled + amount); }
  void StartStarMoveCor(int star);  // 1 to 3 is earned

 private:
  void OnEnabled() override { ResetStars(); }
  std::array<Ref<Object>, 3> Stars() const { return {star1, star2, star3}; }

  float filled = 0;
  Tween filling;
  Ref<Picture> StarBar;
  Ref<Object> star1, star2, star3;  // each with an empty star and an earned one
};
