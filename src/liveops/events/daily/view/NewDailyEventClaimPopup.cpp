// Shows what passed steps pay, and lets it fly to its counters.
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/events/daily/view/NewDailyEventProgressBar.h"
#include "liveops/gifts/GivingPopup.h"

class NewDailyEventClaimPopup : public GivingPopup {
  void ShowGifts() override {
    auto gifts = Goods::Owed(NewDailyEventController::Gifts);
    if (gifts.empty()) return ClaimGifts();  // they have come on another way
    shown = ShowEach(gifts, giftTransforms);
    HideEmpty(rows);
    bool areMany = gifts.size() > 2;  // two stand side by side on one ground, more on a card each
    for (auto& [kind, place] : shown) place->Get<Picture>()->SetEnabled(areMany);
    ground->SetActive(!areMany);
    auto bar = NewDailyEventProgressBar::Instance;
    if (gifts.size() == 1 && bar && bar->IsLive()) Run(BringFromBar(shown[gifts[0].type]));
  }

  Routine BringFromBar(Ref<ImageLabel> place) {
    place->Hide();
    co_await Seconds(0.25f);
    auto& flights = *InOutManager::Instance;
    auto from = flights.PlaceOf(NewDailyEventProgressBar::Instance->ShownReward());
    auto flight =
        flights.CreateInOut(1, from, flights.PlaceOf(place->object), flights.eventClaimInOutRule, place->image->Sprite);
    co_await flight->Play();
    place->Show();
    flights.PerformInOutTargetAnimation(place->object, flights.inOutScaleAnimTime,
                                        Vector2{1, 1} * flights.inOutScaleAnimValue);
  }

  void Earn() override {}  // the steps have
  Routine LetFly() override {
    StopRoutines();  // it may still be coming
    auto how = FromLabels(&InOutRules::eventClaimInOutRule, shown);
    how.pause = 0.35f;
    co_await Goods::Give(NewDailyEventController::Gifts, std::move(how));
    co_await Seconds(0.4f);
  }

  std::vector<Ref<ImageLabel>> giftTransforms;
  std::vector<Ref<Object>> rows;  // of them
  Ref<Object> ground;
  GiftLabels shown;
};
DESCRIBE(NewDailyEventClaimPopup, giftTransforms, rows, ground)
