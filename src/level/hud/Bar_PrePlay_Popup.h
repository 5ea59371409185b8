// Slides over the field before a level begins and shows its goals. If a video is ready, it offers a special ball for
// it. A tap beside that closes it. Its movements: 0 comes without the offer, 2 with it, 1 leaves, 3 draws the eye to
// the offer.
#pragma once
#include "app/popups/PopupEnums.h"
#include "level/goals/GoalObjectsReferencer.h"

class Bar_PrePlay_Popup : public PopupEnums {
 public:
  void SetMissionSprites();
  void Rewarded_PrePlay_Bar();  // from the third won level on
  bool HasOffer() const { return rewardedMissionGroup && rewardedMissionGroup->IsActive(); }
  Ref<Object> RewardedButtonTypeCheck();  // the button that this player sees

  std::vector<Ref<GoalObjectReferences>> goalObjects;
  std::vector<Ref<GoalObjectReferences>> goalObjects_AB;  // the same beside the offer
  Ref<Object> rewardedMissionGroup, rewardedButtonBlue, rewardedButtonGreen;
  std::vector<Ref<Object>> Powerups;  // the balls that a video can bring

 private:
  void OnShown() override;
  void OnUpdate() override;
  bool isTouched = false;  // since it has come
};
