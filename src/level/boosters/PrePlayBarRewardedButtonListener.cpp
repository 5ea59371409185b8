// On the bar before a level: a special ball for a video.
#include "ads/AdsManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/ButtonListeners.h"
#include "level/core/GameRelevantDatas.h"
#include "level/hud/Bar_PrePlay_Popup.h"

// Offers the video and turns its reward into a ball. Watch starts the video, and its callback
// leads to Rewarded_Boosters, which draws the kind, stores it in GameRelevantDatas for the level
// and shows it on the bar. The button has to sit below a Bar_PrePlay_Popup, which both methods
// look up among its parents.
class PrePlayBarRewardedButtonListener : public ButtonListeners {
 public:
  OrderedMap<std::string, int> Chances;  // of each kind of ball, out of all together

  void Watch() {
    bool isTooLate = object->GetInParents<Bar_PrePlay_Popup>()->isAlreadyClosing;  // the level doesn't wait any more
    if (isTooLate || AdsManager::IsVideoPlaying()) return;
    EventManager::AdjustEvent(Milestone::PrePlayBoosterVideo);
    // The button may be gone by the time the video calls back, so the callback holds a Ref and
    // checks it.
    AdsManager::ShowRewardedVideo("BoosterLevelStart", [offer = Ref(this)] {
      if (offer) offer->Rewarded_Boosters();
    });
  }

  void Rewarded_Boosters() {
    auto play = GameRelevantDatas::Instance;
    if (!play) return;  // the player has left
    play->RewardedVideoBoosterType = Draw();
    auto bar = object->GetInParents<Bar_PrePlay_Popup>();
    // Compared by name, so the objects in Powerups must be called like the keys of Chances.
    for (auto& powerup : bar->Powerups) powerup->SetActive(powerup->Name == play->RewardedVideoBoosterType);
    if (bar->IsLive()) bar->tweenSequence->StartSequenceAsLoop(3, 5);
    // The offer goes after one reward.
    object->SetActive(false);
    LevelAnalytics::BallEarned.Raise("RewardedVideoGamePlay", play->RewardedVideoBoosterType);
  }

 private:
  // Chances are weights and needn't add up to 100. With 50, 30 and 20, a drawn 60 becomes 10 after
  // the first and -20 after the second, which is returned. An empty table gives an empty name.
  std::string Draw() const {
    int all = 0;
    for (auto& [ball, chance] : Chances) all += chance;
    int drawn = Random::Range(0, all);
    for (auto& [ball, chance] : Chances)
      if ((drawn -= chance) < 0) return ball;
    return "";
  }
};
DESCRIBE(PrePlayBarRewardedButtonListener, Chances, Rewarded_Boosters)

static auto watch = Pressed(Buttons::Button_PrePlayBooster_Reward).Always([](Ref<Object> button) {
  if (auto offer = button ? button->Get<PrePlayBarRewardedButtonListener>() : nullptr) offer->Watch();
});
