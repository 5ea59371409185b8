// Explains the daily event: what counts, and the big prize.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/View.h"

struct NewEventStep;

class NewDailyEventTargetPopup : public PopupEnums {
 public:
  // By the player. Whoever knows the event already goes on to the next level from here.
  static void Open();

 private:
  void OnShown() override;
  void ShowEvent();
  void ShowBigPrize(const NewEventStep& last);
  Ref<Label> headerText, descriptionText, count;
  Ref<Picture> texReward;
  std::vector<Ref<Picture>> targets, sparks;  // what counts, and what flies about
  Sprite Coins;                               // for a big prize, one coin is too little
};
