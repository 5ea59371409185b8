// Shows what passed steps pay. However it closes, the gifts fly from it to their counters.
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/goods/Goods.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/events/daily/view/NewDailyEventProgressBar.h"

class NewDailyEventClaimPopup : public PopupEnums {
 public:
  void Claim() {
    if (!std::exchange(isClaimed, true)) Run(GiveAndClose());
  }
  void CloseWindow(Ref<Object> window, float waitDuration, bool closeAnimation) override {
    isClaimed = true;
    Give();
    PopupEnums::CloseWindow(window, waitDuration, closeAnimation);
  }

 private:
  // Another window may have hidden it while its gifts flew.
  void OnShown() override {
    auto gifts = Goods::Owed(NewDailyEventController::Gifts);
    isClaimed = gifts.empty() || giving.IsRunning();
    if (isClaimed) {
      Run(CloseWhenGiven());
      return;
    }
    ShowGifts(gifts);
    if (gifts.size() == 1 && NewDailyEventProgressBar::Instance && NewDailyEventProgressBar::Instance->IsLive())
      Run(BringFromBar(gifts[0].type));
  }

  // Two stand side by side on one ground, more on a card each.
  void ShowGifts(const std::vector<GiftAmount>& gifts) {
    StepReward::ShowEach(gifts, giftTransforms);
    places = {};
    for (std::size_t i = 0; i < giftTransforms.size(); ++i) {
      auto place = giftTransforms[i];
      place->Child("Card")->SetActive(gifts.size() > 2);
      SetGiftShown(place, true);
      if (i < gifts.size()) places[gifts[i].type] = place;
      place->Parent()->SetActive(place->Parent()->Child(0)->IsActive());
    }
    ground->SetActive(gifts.size() <= 2);
  }
  static void SetGiftShown(Ref<Object> place, bool isShown) {
    for (auto name : {"Glow", "Icon", "Amount"}) place->Child(name)->SetActive(isShown);
  }

  Routine BringFromBar(GiftType kind) {
    auto place = places[kind];
    SetGiftShown(place, false);
    co_await Seconds(0.25f);
    auto& flights = *InOutManager::Instance;
    auto from = flights.PlaceOf(NewDailyEventProgressBar::Instance->ShownReward());
    auto icon = place->Child("Icon")->Get<Picture>()->Sprite;
    auto flight = flights.CreateInOut(1, from, flights.PlaceOf(place), flights.eventClaimInOutRule, icon);
    co_await flight->Play();
    SetGiftShown(place, !isClaimed);
    flights.PerformInOutTargetAnimation(place, flights.inOutScaleAnimTime, Vector2{1, 1} * flights.inOutScaleAnimValue);
  }

  void Give() {
    if (giving.IsRunning()) return;
    Giving how(&InOutRules::eventClaimInOutRule);
    how.pause = 0.35f;
    how.places = places;
    how.leaving = [places = places](GiftType kind, InOutPrefs& flight) {
      flight.StartSpeed = 1.2f;
      if (auto* place = places.Find(kind); place && *place) SetGiftShown(*place, false);
    };
    giving = Goods::Give(NewDailyEventController::Gifts, std::move(how));
  }
  Routine GiveAndClose() {
    co_await Seconds(0.1f);
    Give();
    co_await CloseWhenGiven();
  }
  Routine CloseWhenGiven() {
    co_await giving;
    co_await Seconds(0.4f);
    WindowManager::Instance->CloseWindow(object);
  }

  std::vector<Ref<Object>> giftTransforms;
  Ref<Object> ground;
  OrderedMap<GiftType, Ref<Object>> places;
  bool isClaimed = false;
  Running giving;
};
DESCRIBE(NewDailyEventClaimPopup, giftTransforms, ground, Claim)
