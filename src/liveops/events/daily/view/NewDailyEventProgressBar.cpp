/*
 * Animates the bar on the map: the gain flies from the player's figure to the middle of the
 * screen, then into the bar, which fills up. The sequence controller's two events start this and
 * get a Running to wait for. If steps were passed, the first event leaves the bar full at the last
 * of them, and the second goes on to the running step. A separate component decides when the bar
 * is active and moves it along with the top bar.
 */
#include "liveops/events/daily/view/NewDailyEventProgressBar.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/events/daily/NewDailyEventSequenceController.h"
#include "liveops/events/daily/view/NewDailyEventInOut.h"
#include "liveops/events/daily/view/NewDailyEventTargetPopup.h"
#include "map/MapBarsMovement.h"
#include "map/MapCamera.h"
#include "map/PlayerIconMove.h"

DESCRIBE(NewDailyEventProgressBar, background, dailyInOutPrefab, inoutPrefabPosition, collectScaleCurve,
         _rewardChangeParticleReward, _rewardChangeParticleTarget, isCollecting, OpenPopup)

static NewDailyEventController& DailyEvent() { return *NewDailyEventController::Instance; }
static void PlaySound(MapAudioNames name) { AudioManager::Instance->PlaySoundOneShot(name); }

void NewDailyEventProgressBar::OnEnabled() {
  // The base draws the shown state first, so the step, progress and capacity are set before a
  // flight can build on them.
  NewDailyEventPopupBar::OnEnabled();
  NewDailyEventSequenceController::EngageFlightCollect.Add(this, &NewDailyEventProgressBar::FlightCollectImages);
  NewDailyEventSequenceController::OnRewardGiven.Add(this, &NewDailyEventProgressBar::SetProgressAndCapacity);
  SlideDown();
}

// From behind the top bar.
void NewDailyEventProgressBar::SlideDown() {
  Vector2 home = Get<Frame>()->Home();
  object->SetLocalPosition(home + Vector2{0, Get<Frame>()->Size.y});
  Tween::MoveLocal(object, home, 0.3f).Ease(Ease::OutCubic);
}

// It stays lit while the screen is dimmed for what it shows.
void NewDailyEventProgressBar::OnLateUpdate() {
  NewDailyEventPopupBar::OnLateUpdate();
  auto& windows = *WindowManager::Instance;
  // The first test keeps two empty references from counting as a match.
  bool isClaimed = windows.activeWindow && windows.activeWindow == windows.dailyEventRewardsClaimPopup;
  auto group = Get<Group>();
  group->IsSorted = isCollecting || isClaimed;
  group->TakesTouches = !group->IsSorted;
}

void NewDailyEventProgressBar::OpenPopup() {
  auto& windows = *WindowManager::Instance;
  // Goes by PlayerData, not by what the bar shows: a step passed but not yet shown already leads
  // to the rewards.
  if (DailyEvent().PlayerData().currentStep == 0) NewDailyEventTargetPopup::Open();
  else windows.OpenWindow(windows.dailyEventRewards, WindowOpenOrders::NormalPriority);
}

// --- the gain flies in
// Until it ends, however that comes, no window opens and the map stands still.
struct NewDailyEventProgressBar::Collecting {
  explicit Collecting(Ref<NewDailyEventProgressBar> bar) : bar(bar) {
    InOutManager::IncreaseInOutCheck();
    Set(true);
  }
  ~Collecting() {
    InOutManager::DecreaseInOutCheck();
    Set(false);
    if (gain) gain->Destroy();
  }
  // A copy would run the destructor a second time and decrease the check once too often.
  Collecting(const Collecting&) = delete;
  void Set(bool isOn) {
    if (auto map = MapCamera::Instance) map->haltScroll = isOn;
    // The bar may be gone when the destructor gets here, so the map is released before this test.
    if (!bar) return;
    bar->isCollecting = isOn;
    // Cleared at both ends, so a flight broken off while the screen is dimmed doesn't leave it
    // dark.
    bar->background->Alpha = 0;
  }
  Ref<NewDailyEventProgressBar> bar;
  Ref<Object> gain;
};

Running NewDailyEventProgressBar::FlightCollectImages(int amount) { return Run(FlightCollectImagesCor(amount)); }

Routine NewDailyEventProgressBar::FlightCollectImagesCor(int amount) {
  {
    Collecting untilItHasLanded(this);
    co_await Seconds(0.3f);
    // The guard holds the gain as well, to destroy it if the routine is stopped in flight.
    auto gain = untilItHasLanded.gain = CreateGain(amount);
    co_await FlyToTheMiddle(gain);
    // Not awaited: the dimming takes 0.2 of the one second for which the gain rests in the middle.
    Tween::Fade(background->object, 0.8f, 0.2f);
    co_await Seconds(1);
    co_await FlyIntoBar(gain);
  }
  co_await FillProgressBar();
}

Ref<Object> NewDailyEventProgressBar::CreateGain(int amount) {
  Vector2 figure = InOutManager::Instance->PlaceOf(PlayerIconMove::Instance->GetPlayerIconVisualObject());
  auto gain = dailyInOutPrefab.Create<NewDailyEventInOut>(figure, inoutPrefabPosition);
  gain->SetEventType(DailyEvent().CurrentEvent().EventType(), amount);
  return gain->object;
}

static Tween ScaleAlong(Ref<Object> object, const Curve& curve, float from, float to, float seconds) {
  // from and to are places on the curve, not sizes; going from 1 to 0 plays it backwards. The
  // curve is captured by reference and must outlive the tween, as the component's own
  // collectScaleCurve is meant to.
  return Tween::Value(object, from, to, seconds, [object, &curve](float part) {
    float size = curve.At(part);
    object->SetLocalScale({size, size});
  });
}

Routine NewDailyEventProgressBar::FlyToTheMiddle(Ref<Object> gain) {
  PlaySound(MapAudioNames::DailyEventProgressMoveToCenter);
  ScaleAlong(gain, collectScaleCurve, 0, 1, 0.7f);
  co_await Tween::Move(gain, Camera::Of(object)->Seen().Center(), 0.7f).Ease(Ease::InOutSine);
}

Routine NewDailyEventProgressBar::FlyIntoBar(Ref<Object> gain) {
  PlaySound(MapAudioNames::DailyEventProgressStartMove);
  ScaleAlong(gain, collectScaleCurve, 1, 0, 0.6f);
  co_await Tween::Move(gain, targetImage->object->Position(), 0.6f).Ease(Ease::InOutSine);
  gain->Destroy();
  PlaySound(MapAudioNames::DailyEventProgressReachBar);
  _rewardChangeParticleTarget->Play();
  co_await Tween::Fade(background->object, 0, 0.2f);
}

// --- it fills up
// A passed step stays there, full, until its gifts are given.
Routine NewDailyEventProgressBar::FillProgressBar() {
  auto seen = DailyEvent().TempLocalData(), player = DailyEvent().PlayerData();
  // Shown at step 1 with the player at step 3: step 1 fills to its end, the reward changes to step
  // 2, that fills too, and the bar stops there. With both at the same step the loop is skipped and
  // only the progress within it is filled.
  for (int step = seen.currentStep; step < player.currentStep; ++step) {
    if (step > seen.currentStep) co_await AnimateRewardImage(step);
    co_await SetProgress(_capacity);
  }
  if (seen.currentStep == player.currentStep) co_await SetProgress(player.currentProgress);
}

Running NewDailyEventProgressBar::SetProgressAndCapacity() {
  auto player = DailyEvent().PlayerData();
  return Run(GoOnWithStep(player.currentStep, player.currentProgress));
}
Routine NewDailyEventProgressBar::GoOnWithStep(int step, int progress) {
  // After the last step there is nothing to go on with, and the full bar stays as it is.
  if (DailyEvent().IsCurrentEventCompleted()) co_return;
  if (step != _step) co_await AnimateRewardImage(step);
  co_await SetProgress(progress);
}

Routine NewDailyEventProgressBar::AnimateRewardImage(int step) {
  auto place = reward->object;
  _rewardChangeParticleReward->Play();
  co_await Tween::Scale(place, {1.3f, 1.3f}, 0.6f).Ease(Ease::InOutSine);
  co_await Tween::Scale(place, {}, 0.3f).Ease(Ease::InOutSine);
  // Swapped while the reward is scaled to nothing, so the change isn't seen. The progress restarts
  // at 0 for the SetProgress that follows.
  if (ShowStep(step)) ShowProgress(0);
  // Not awaited, so the bar can begin to fill while the reward grows back.
  Tween::Scale(place, {1, 1}, 0.3f).Ease(Ease::InOutSine);
}

// The number arrives at half the time.
Routine NewDailyEventProgressBar::SetProgress(int goal) {
  static constexpr float duration = 0.5f;
  int start = _progress;
  // From here on _progress is the goal, while fill and text are still on their way; start keeps
  // the old value for the text.
  _progress = std::min(goal, _capacity);
  if (_progress == start) co_return;
  PlaySound(MapAudioNames::DailyEventProgressBar);
  Tween::Value(object, progressBar->FillAmount, float(_progress) / float(_capacity), duration,
               [this](float part) { progressBar->FillAmount = part; });
  for (float passed = 0; passed < duration; passed += Time::Delta()) {
    // From 4 to 10, the text says 7 after 0.125 seconds and 10 from 0.25 seconds on.
    ShowProgressText(int(Mix(float(start), float(_progress), std::min(1.0f, 2 * passed / duration))));
    co_await NextFrame();
  }
  // Sets the exact end state, wherever the last frame left fill and text.
  ShowProgress(_progress);
}

// A reward change may be cut short at another size; the bar must not come back with it.
void NewDailyEventProgressBar::OnDisabled() { reward->object->SetLocalScale({1, 1}); }

// --- when it is there
class NewDailyEventProgressBarController : public Component {
 public:
  Ref<Object> progressBar;

 private:
  // It comes when the player can see it, and before the event's turn.
  void OnUpdate() override {
    auto scenes = SceneManagement::Instance;
    bool isMapSeen = !scenes || (scenes->isSceneFocused && !scenes->IsLoadingScreensActive);
    // Once active, the bar stays when the map loses focus, or it would slide in again each time.
    // ObjectCanOpen turning false still hides it.
    progressBar->SetActive((isMapSeen || progressBar->IsActive()) && DailyEvent().ObjectCanOpen());
  }
  void OnDisabled() override { progressBar->SetActive(false); }

  // It hangs from the top bar, which leaves for some windows.
  void OnLateUpdate() override {
    auto bars = MapBarsMovement::Instance;
    if (!bars) return;
    auto top = bars->mapBarsContainer;
    // Adds the top bar's distance from its home to this object's own home: if that bar has moved
    // up by 80, this one does too.
    object->SetLocalPosition(Get<Frame>()->Home() + top->LocalPosition() - top->Get<Frame>()->Home());
  }
};
DESCRIBE(NewDailyEventProgressBarController, progressBar)
