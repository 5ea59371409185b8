#include "platform/StandIn.h"
#include "platform/ads/Ads.h"

class LocalRewardedVideos : public Entity {  // that there is none, while other ads come
 public:
  static const Service<LocalRewardedVideos> Instance;
  bool IsReady = true;
};
DESCRIBE(LocalRewardedVideos, IsReady)
const Service<LocalRewardedVideos> LocalRewardedVideos::Instance;

class LocalAds : public Ads, public StandIn {
 public:
  LocalAds() : StandIn("ads") { Recall(this); }
  ~LocalAds() override { Remember(this); }

  Task<> Start() override { return Answer(); }
  bool Has(AdUnit unit) const override { return unit != AdUnit::AppOpen || HasAppOpen; }
  void Load(AdUnit unit) override { Bring(unit).Forget(); }
  bool IsReady(AdUnit unit) const override {
    return ready.count(unit) && (unit != AdUnit::Rewarded || LocalRewardedVideos::Instance->IsReady);
  }
  void Show(AdUnit unit, std::string placement) override { Present(unit, placement).Forget(); }
  void SetMuted(bool muted) override { IsMuted = muted; }

 private:
  Task<> Bring(AdUnit unit) {
    auto problem = Refuses || !Has(unit) ? "there is no ad" : Problem();
    co_await Seconds(Delay);
    if (problem.empty()) {
      ready.insert(unit);
      Loaded.Raise(unit);
    } else {
      LoadFailed.Raise(unit, problem);
    }
  }
  Task<> Present(AdUnit unit, std::string placement) {
    auto problem = ready.erase(unit) ? FailsWith : "it isn't loaded";  // a loaded one needs no network
    co_await NextFrame();
    if (!problem.empty()) {
      ShowFailed.Raise(unit, problem);
      co_return;
    }
    ++ShownAt[placement];
    Shown.Raise(unit);
    AdRevenue revenue;
    revenue.unit = unit;
    revenue.unitId = "local " + NameOf(unit);
    revenue.network = "local";
    revenue.placement = placement;
    revenue.amount = Revenue;
    Paid.Raise(revenue);
    co_await Seconds(Length);
    if (unit == AdUnit::Rewarded && !IsSkipped) {
      RewardEarned.Raise(unit);
      co_await NextFrame();  // the player has yet to close it
    }
    Closed.Raise(unit);
  }

  std::set<AdUnit> ready;
  bool HasAppOpen = true, IsMuted = false;
  bool IsSkipped = false;  // the player closes videos before they pay
  float Length = 1;        // seconds that one is on the screen
  Decimal Revenue = Decimal::FromText("0.01");
  OrderedMap<std::string, int> ShownAt;  // by placement
};
DESCRIBE(LocalAds, HasAppOpen, IsMuted, IsSkipped, Length, Revenue, ShownAt)
