// The gift for a video: its button beside the road, and the window that shows it and plays the video.
#include "ads/AdsManager.h"
#include "app/audio/AudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutPrefs.h"
#include "app/popups/NoInternetOptions.h"
#include "app/popups/WindowManager.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "level/endings/AfterLevel.h"
#include "liveops/gifts/GivingPopup.h"
#include "liveops/gifts/RewardedVideoManager.h"
#include "map/LevelUnlockManager.h"
#include "map/MapCamera.h"
#include "map/RoadButtons.h"
#include "map/turns/MapTurns.h"

// Turns the usual order round: the video pays first, and the claim only lets the gift fly. Open
// draws the gift, Watch plays the video, whose paid step owes the gift, and then ClaimGifts of the
// base class passes.
class RewardedVideoPopup : public GivingPopup {
 public:
  void Open();
  void Watch();
  void Leave();

 private:
  void ShowGifts() override;
  void ShowButtons(bool areThere);
  // Before the video has paid, the player can close the window and gets nothing. Afterwards
  // closing it claims the gift.
  bool CanClaim() const override { return isPaid; }
  void Earn() override {}  // the video has
  Routine LetFly() override;

  Ref<ImageLabel> gift;
  std::vector<Ref<Object>> Buttons;  // until the video has paid
  GiftAmount drawn;
  bool isPaid = false;  // each opening pays once
};
DESCRIBE(RewardedVideoPopup, gift, Buttons, drawn, isPaid, Watch, Leave)

static Ref<Object> Window() { return WindowManager::Instance->RewardClaimPopup; }

// --- the button beside the road. It makes way for its window.
class RewardedVideoButton : public Component, public IRoadFeature {
 public:
  bool IsBesideRoad() const override {
    auto videos = RewardedVideoManager::Instance;
    // IsOffered covers the network time, the videos left and the gifts, so the button goes away
    // when any of them is lacking.
    return videos && videos->IsOffered() && !WindowManager::Instance->IsOpen(Window());
  }

 private:
  void OnUpdate() override {
    RewardedVideoAmountText->Text = Format("{0}", RewardedVideoManager::Instance->VideosLeft());
  }
  Ref<Label> RewardedVideoAmountText;
};
DESCRIBE(RewardedVideoButton, RewardedVideoAmountText)

static auto open = Pressed(Buttons::Button_Map_Rewarded).Always([](Ref<Object>) {
  if (AfterLevel::Instance->harvestTutorial) return;
  bool canWatch = InternetConnectionListener::IsOnline() && RewardedVideoManager::Instance->IsOffered();
  if (canWatch) Window()->Get<RewardedVideoPopup>()->Open();
  else ButtonListenerManager::OpenNoInternetPopup();
});

// --- the window
void RewardedVideoPopup::Open() {
  if (WindowManager::Instance->IsOpen(object)) return;
  // Drawn here and not in ShowGifts, which can run again when the window comes back from behind
  // another; the player would see the gift change.
  drawn = RewardedVideoManager::Instance->Draw();
  isPaid = false;
  WindowManager::Instance->OpenWindow(object, WindowOpenOrders::NormalPriority);
}

void RewardedVideoPopup::ShowGifts() {
  ShowGift(drawn, gift);
  // A return after the payment must not offer the video a second time.
  ShowButtons(!isPaid);
}
void RewardedVideoPopup::ShowButtons(bool areThere) {
  for (auto& button : Buttons) button->SetActive(areThere);
}

static auto watch = Pressed(Buttons::Button_Map_Rewarded_Claim).Always([](Ref<Object>) {
  Window()->Get<RewardedVideoPopup>()->Watch();
});
void RewardedVideoPopup::Watch() {
  // Guards against a second press, which would pay twice for one opening.
  if (isPaid || AdsManager::IsVideoPlaying()) return;
  if (!AdsManager::IsRewardedVideoReady()) {  // it is gone since it was offered
    auto& windows = *WindowManager::Instance;
    windows.OpenWindowOption(windows.purchaseNoInternet, NoInternetOptions::Failed, WindowOpenOrders::Front);
    return;
  }
  // Must run before the claim below: ClaimGifts does nothing until isPaid is set. The gift is owed
  // already here, whatever becomes of the flight.
  auto paid = [popup = Ref(this)] {
    popup->isPaid = true;
    popup->ShowButtons(false);
    RewardedVideoManager::Instance->Pay(popup->drawn);
  };
  // No step for a failure is needed, as the buttons are hidden only on payment and so are still
  // there for another try.
  AdsManager::ShowRewardedVideo(
      "MapButton", [popup = Ref(this)] { popup->ClaimGifts(); }, {}, paid);
}

static auto leave = Pressed(Buttons::Button_Close_MapRewardedVideo).Always([](Ref<Object>) {
  Window()->Get<RewardedVideoPopup>()->Leave();
});
void RewardedVideoPopup::Leave() {
  if (!isPaid) WindowManager::Instance->CloseWindow(object);  // else it leaves with its gift
}

// --- then the next level
static Routine OfferNextLevel() {
  // Leaves time for the window to close and for others to open; the map is looked at only after
  // the wait.
  co_await Seconds(3);
  auto& windows = *WindowManager::Instance;
  auto map = MapCamera::Instance;
  auto turns = MapTurns::Instance;
  // Free means that no window is open and none is waiting in the queue, so the level menu doesn't
  // get in the way of one.
  bool isMapFree = windows.IsMapTabActive() && !windows.activeWindow && !windows.GetNextWindow();
  if (!isMapFree || !map || (turns && turns->StopsLevels())) co_return;
  // Never beyond the levels that exist: with 50 as the last opened and 50 as the latest available,
  // next is 50, not 51.
  int next = std::min(StaticPlayerPref::LastOpenedLevel() + 1, LevelUnlockManager::GetLatestAvailableLevel());
  if (map->IsLevelInCurrentMap(next)) LevelSlots::OpenMenuPlay.Raise(next, true, false);
}

static SoundName SoundOfLanding(GiftType kind) {  // none: that of all flights
  if (kind == GiftType::Coin) return MenuAudioNames::SpendCoin;
  return IsLifeType(kind) ? SoundName(MapAudioNames::DailyRewardKey) : SoundName();
}

Routine RewardedVideoPopup::LetFly() {
  GiftLabels places;
  places[drawn.type] = gift;
  auto how = FromLabels(&InOutRules::rewardedVideoInOutRule, places);
  // Wraps the step from FromLabels instead of replacing it, or the label would stay visible while
  // its gift flies off.
  how.leaving = [leave = std::move(how.leaving)](GiftType kind, InOutPrefs& flight) {
    leave(kind, flight);
    auto sound = SoundOfLanding(kind);
    // Without a sound of its own the flight keeps HasSound as it was, so it isn't silent.
    if (sound.IsBlank()) return;
    flight.HasSound = false;
    flight.ForEachParticleStopActions.Always([sound] { AudioManager::Instance->PlaySoundOneShot(sound); });
  };
  co_await Goods::Give(RewardedVideoManager::Debt, std::move(how));
  // Started and not awaited, since GiveAndClose waits for LetFly: awaiting would hold the window
  // open for those three seconds, and the map would never count as free.
  WindowManager::Instance->Run(OfferNextLevel());
}
