#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Scenes.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "platform/StandIn.h"
#include "platform/ads/Ads.h"

class LocalRewardedVideos : public Entity {  // that there is none, while other ads come
 public:
  static const Service<LocalRewardedVideos> Instance;
  bool IsReady = true;
};
DESCRIBE(LocalRewardedVideos, IsReady)
const Service<LocalRewardedVideos> LocalRewardedVideos::Instance;

DESCRIBE(AdSettings, Key, Units)
static const Table<AdSettings> settings{"settings.json", "ads"};

static std::string IdOf(AdUnit unit) {
  auto* id = settings->Units.Find(unit);
  return id ? *id : "";
}

class LocalAds : public Ads, public StandIn {
 public:
  LocalAds() : StandIn("ads") { Recall(this); }
  ~LocalAds() override { Remember(this); }

  Task<> Start() override {
    co_await Answer();
    if (settings->Key.empty()) throw std::runtime_error("there is no key in the settings");
  }
  bool Has(AdUnit unit) const override { return !IdOf(unit).empty(); }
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
    revenue.unitId = IdOf(unit);
    revenue.network = "local";
    revenue.placement = placement;
    revenue.networkPlacement = "local " + placement;
    revenue.amount = Revenue;
    Paid.Raise(revenue);
    co_await FillScreen(unit);
    Closed.Raise(unit);
  }

  // Like a real one it takes all touches and keys until it is over, and stands still while the player is away.
  Task<> FillScreen(AdUnit unit) {
    auto ad = Template("platform/ads/Ad").Create({}, Scenes::Lasting());
    if (auto cameras = Camera::All(); !cameras.empty()) ad->Get<Canvas>()->Camera = cameras.back();
    auto secondsLeft = ad->Child("Left over/Seconds")->Get<Label>();
    bool isInputOn = Pointer::IsEnabled();
    double end = Time::Now() + Length;
    while (Time::Now() < end) {
      isInputOn |= Pointer::IsEnabled();  // somebody has switched it on meanwhile
      Pointer::SetEnabled(false);
      secondsLeft->Text = Format("{0}", int(std::ceil(end - Time::Now())));
      co_await NextFrame();
    }
    if (unit == AdUnit::Rewarded && !IsSkipped) {
      RewardEarned.Raise(unit);
      co_await NextFrame();  // the player has yet to close it
    }
    Pointer::SetEnabled(isInputOn);
    ad->Destroy();
  }

  std::set<AdUnit> ready;
  bool IsMuted = false;
  bool IsSkipped = false;  // the player closes videos before they pay
  float Length = 1;        // seconds that one is on the screen
  Decimal Revenue = Decimal::FromText("0.01");
  OrderedMap<std::string, int> ShownAt;  // by placement
};
DESCRIBE(LocalAds, IsMuted, IsSkipped, Length, Revenue, ShownAt)
