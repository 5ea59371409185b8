// The bar of the daily event on the map. What won levels have counted flies into it from the player's figure, and it
// fills up.
#pragma once
#include "engine/Tween.h"
#include "liveops/events/daily/view/NewDailyEventPopupBar.h"

class NewDailyEventProgressBar : public SceneSingleton<NewDailyEventProgressBar, NewDailyEventPopupBar> {
 public:
  void OpenPopup();  // what there is to win, or what the event asks for as long as no step was passed
  Ref<Object> ShownReward() const { return reward->Shown(); }

 private:
  struct Collecting;
  void OnEnabled() override;
  void OnLateUpdate() override;
  void OnDisabled() override;
  void SlideDown();

  Running FlightCollectImages(int amount);
  Routine FlightCollectImagesCor(int amount);
  Ref<Object> CreateGain(int amount);
  Routine FlyToTheMiddle(Ref<Object> gain);
  Routine FlyIntoBar(Ref<Object> gain);
  Routine FillProgressBar();
  Running SetProgressAndCapacity();
  Routine GoOnWithStep(int step, int progress);
  Routine AnimateRewardImage(int step);
  Routine SetProgress(int goal);

  Ref<Group> background;  // dims the screen while the gain is shown
  Template dailyInOutPrefab;
  Ref<Object> inoutPrefabPosition;  // above what flies
  Curve collectScaleCurve;          // size of the gain, from the figure to the middle
  Ref<Particles> _rewardChangeParticleReward, _rewardChangeParticleTarget;
  bool isCollecting = false;
};
