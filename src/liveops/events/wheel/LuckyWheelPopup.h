// The window of a lucky wheel: the player turns it, may turn it once more for a video, and claims what came under the
// pin each time.
#pragma once
#include "engine/View.h"
#include "liveops/events/wheel/TurningWheel.h"
#include "liveops/gifts/GivingPopup.h"

class LuckyWheelPopup : public SceneSingleton<LuckyWheelPopup, GivingPopup> {
 public:
  static std::vector<GiftAmount> Prizes();  // one for each slice; none if a slice would have nothing

  int Level = 0;  // whose wheel it is; 0: that of the level that was won last

  // --- what its buttons do
  void Spin();
  void SpinAgainButtonFunc();           // after a video
  void ClaimReward() { ClaimGifts(); }  // all that was won, once

  void RunGiftInOut(GiftAmount gift, Vector2 start, float delay);  // only shows a gift that was stored already
  void ForgetSpins();                                              // this opening is over
  bool IsDeviceBackSafe() const override { return false; }

 private:
  void ShowGifts() override;
  bool CanClaim() const override { return slice < 0 && !GivenGifts.empty(); }
  void Earn() override;
  Routine LetFly() override;
  void OnDisabled() override;
  void ShowSlices();
  void ShowButtons();
  Routine SpinTo(int slice);
  void EndSong();  // that it turns to
  bool CanSpinAgain() const;

  Ref<TurningWheel> wheel;
  Ref<Object> spinButton, claimButton, spinAgainButton;
  std::vector<GiftAmount> prizes;  // of the slices
  std::vector<int> GivenGifts;     // the slices that have come under the pin
  int slice = -1;                  // that it turns to; below zero: it doesn't
};
