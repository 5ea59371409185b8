#include "ads/AdsManager.h"

#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "platform/ads/Ads.h"

DESCRIBE(AdsManager)

static constexpr auto video = AdUnit::Rewarded;

void AdsManager::OnAwake() {
  auto& ads = *Ads::Instance;
  ads.Loaded.Add(this, [this](AdUnit unit) {
    if (unit == video) failures = 0;
  });
  ads.LoadFailed.Add(this, [this](AdUnit unit, const std::string&) {
    if (unit == video) TryAgainLater().Forget();
  });
  ads.RewardEarned.Add(this, [this](AdUnit unit) {
    if (unit != video) return;
    isEarned = true;
    if (auto pay = std::exchange(whenPaid, {})) pay();
  });
  ads.Closed.Add(this, [this](AdUnit unit) {
    if (unit == video) EndVideo(isEarned ? std::move(whenEarned) : Function<void()>());
  });
  ads.ShowFailed.Add(this, [this](AdUnit unit, const std::string& error) {
    if (unit != video) return;
    Log::Warning("A rewarded video can't be shown: {0}", error);
    EndVideo(std::move(whenFailed));
  });
  ads.SetMuted(!StaticPlayerPref::IsMusicOn());
  PlayerPrefsActions::SwitchSound.Add(this, [](bool isMusicOn, bool) { Ads::Instance->SetMuted(!isMusicOn); });
  StartAds().Forget();
}

Task<> AdsManager::StartAds() {
  try {
    co_await Ads::Instance->Start();
  } catch (const std::exception& e) {
    Log::Warning("Ads can't start yet: {0}", e.what());
  }
  Ads::Instance->Load(video);
}

Task<> AdsManager::TryAgainLater() {
  failures = std::min(failures + 1, 6);
  co_await Seconds(float(1 << failures));
  Ads::Instance->Load(video);
}

bool AdsManager::IsRewardedVideoReady() { return Instance && Ads::Instance->IsReady(video); }

void AdsManager::ShowRewardedVideo(std::string placement, Function<void()> earned, Function<void()> failed,
                                   Function<void()> paid) {
  if (!IsRewardedVideoReady()) return;
  Instance->isPlaying = true;
  Instance->isEarned = false;
  Instance->whenEarned = std::move(earned);
  Instance->whenFailed = std::move(failed);
  Instance->whenPaid = std::move(paid);
  Ads::Instance->Show(video, std::move(placement));
}

void AdsManager::EndVideo(Function<void()> answer) {
  isPlaying = false;
  Ads::Instance->Load(video);
  if (answer) answer();
}
