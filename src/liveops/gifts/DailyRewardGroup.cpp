/*
 * Draws one day of the calendar as past, today or still to come, and holds its gifts together with
 * the labels that show them. The three public variants choose the background and lead to UpdateUi;
 * the two animations change a day that is already drawn. UpdateGifts replaces gifts and labels in
 * one go.
 */
#include "liveops/gifts/DailyRewardGroup.h"

#include "engine/Tween.h"

DESCRIBE(DailyRewardGroupData, textKeyDefault, textKeyTomorrow, defaultBack, todayBack, pastBack, todayScale)
DESCRIBE(DailyRewardGroup, data, textDay, imageCheck, todayRibbon, imageBack, giftGroup, rewardLabels)

// --- past, today or still to come
void DailyRewardGroup::UpdateUi(Sprite back, bool isPast, int day) {
  bool isToday = day == 0;
  imageBack->Sprite = back;
  imageCheck->SetActive(isPast);
  todayRibbon->SetActive(isToday);
  textDay->object->SetActive(!isToday);
  textDay->Key = data.textKeyDefault;
  textDay->Text = std::to_string(day);
  textDay->Get<Group>()->Alpha = giftGroup->Alpha = isPast ? 0.5f : 1;
  float scale = isToday ? data.todayScale : 1;
  object->SetLocalScale({scale, scale});
}
void DailyRewardGroup::UpdateUiPast(int day) { UpdateUi(data.pastBack, true, day); }
void DailyRewardGroup::UpdateUiToday() { UpdateUi(data.todayBack, false, 0); }
void DailyRewardGroup::UpdateUiDefault(int day) { UpdateUi(data.defaultBack, false, day); }

Routine DailyRewardGroup::UpdateUiTodayAnimate() {
  // UpdateUiToday left the check mark hidden; it appears at 1.6 times its size and shrinks into
  // place.
  imageCheck->SetActive(true);
  imageCheck->SetLocalScale({1.6f, 1.6f});
  co_await Tween::Scale(imageCheck, {1, 1}, 0.2f).Ease(Ease::InQuad);
}
Routine DailyRewardGroup::UpdateUiTomorrowAnimate() {
  co_await Tween::Fade(textDay->object, 0, 0.2f);
  // Changed while the title is invisible, between fading out and in.
  textDay->Key = data.textKeyTomorrow;
  co_await Tween::Fade(textDay->object, 1, 0.2f);
}

// --- its gifts
void DailyRewardGroup::UpdateGifts(const std::vector<GiftAmount>& gifts) {
  _gifts = gifts;
  shown = ShowEach(gifts, rewardLabels);
}

static bool Doubles(GiftAmount gift) { return gift.type != GiftType::UnlimitedLife; }
bool DailyRewardGroup::CanBeDoubled() const { return std::ranges::any_of(_gifts, &Doubles); }
void DailyRewardGroup::MakeDoubleGifts() {
  // Works on a copy and hands it to UpdateGifts, so the labels change too: 50 coins become 100,
  // while unlimited lives keep their amount. Each further call doubles again.
  auto gifts = _gifts;
  for (auto& gift : gifts)
    if (Doubles(gift)) gift.amount *= 2;
  UpdateGifts(gifts);
}
