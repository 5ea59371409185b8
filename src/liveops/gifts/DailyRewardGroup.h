// A day of the calendar.
#pragma once
#include "app/goods/GiftLabels.h"

// What the days look like: title keys, backgrounds and the scale that can set today's apart.
struct DailyRewardGroupData {
  TextKey textKeyDefault, textKeyTomorrow;
  Sprite defaultBack, todayBack, pastBack;
  float todayScale = 1;
};

class DailyRewardGroup : public Component {
 public:
  // The number is shown as the title's text; 0 would be drawn as today, with the ribbon and no
  // title.
  void UpdateUiPast(int day);
  void UpdateUiToday();
  void UpdateUiDefault(int day);
  Routine UpdateUiTodayAnimate();     // it is claimed
  Routine UpdateUiTomorrowAnimate();  // its title becomes "Tomorrow"

  void UpdateGifts(const std::vector<GiftAmount>& gifts);
  void MakeDoubleGifts();  // all but lives without limit
  bool CanBeDoubled() const;
  const std::vector<GiftAmount>& Gifts() const { return _gifts; }
  // Comes from the same UpdateGifts call as Gifts, so the two belong together.
  const GiftLabels& GiftPositions() const { return shown; }

 private:
  void UpdateUi(Sprite back, bool isPast, int day);
  DailyRewardGroupData data;
  Ref<Label> textDay;
  Ref<Object> imageCheck, todayRibbon;
  Ref<Picture> imageBack;
  Ref<Group> giftGroup;
  std::vector<Ref<ImageLabel>> rewardLabels;
  std::vector<GiftAmount> _gifts;
  GiftLabels shown;
};
