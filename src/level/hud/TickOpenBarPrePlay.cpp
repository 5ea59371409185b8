// Shows the goals for a moment before the level begins.
#include "ads/AdsManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/TickBase.h"
#include "level/hud/Bar_PrePlay_Popup.h"

// Runs as one step before the level: it waits until the level can be seen, opens the window,
// counts the time it is shown and closes it.
class TickOpenBarPrePlay : public TickBase {
  Routine Tick() override {
    while (IsLevelCovered()) co_await NextFrame();
    auto windows = WindowManager::Instance;
    auto window = windows ? windows->Bar_PrePlay_Popup : nullptr;
    // Without the window the step ends at once and the level isn't held up.
    if (!window) co_return;
    auto opening = windows->OpenWindow(window, WindowOpenOrders::TopPriority, true, false, true);

    auto movement = window->GetInChildren<TweenSequence>();
    bool hasOffer = window->Get<Bar_PrePlay_Popup>()->HasOffer();
    // The moment at which the window has arrived. If its sequence takes 0.4 seconds, that is 0.5,
    // and the window stays until 1.25, or until 3.5 with an offer.
    float there = 0.1f + movement->StartSequence(hasOffer ? withOffer : withoutOffer);
    bool isToDrawEye = hasOffer;
    float end = there + (hasOffer ? 3 : 0.75f);
    for (float shown = 0; shown < end && !opening.IsDone(); shown += Time::Delta()) {
      // The exchange clears the flag, so the loop that draws the eye is started once and not in
      // each frame.
      if (shown > there && std::exchange(isToDrawEye, false)) movement->StartSequenceAsLoop(attention, 4);
      co_await NextFrame();
      // The end moves along while a video plays: if it was last seen at 4.0, the window stays
      // until 6.0.
      if (AdsManager::IsVideoPlaying()) end = shown + afterVideo;
    }
    while (AdsManager::IsVideoPlaying()) co_await NextFrame();  // its ball is for this level
    if (!opening.IsDone()) windows->CloseWindow(window);        // also if another window hides it
  }

  static bool IsLevelCovered() {
    auto scenes = SceneManagement::Instance;
    if (!scenes) return false;
    auto& first = scenes->MainMenuToGameScene;
    // The first loading screen matters only while the last opened level is below 5. The list and
    // its object are checked first, as either may be empty.
    bool isFirstScreenShown = StaticPlayerPref::LastOpenedLevel() < 5 && !first.empty() && first[0].loadingObject &&
                              first[0].loadingObject->IsActiveInTree();
    return isFirstScreenShown || scenes->IsLoadingScreensActive;
  }

  static constexpr int withoutOffer = 0, withOffer = 2, attention = 3;
  static constexpr float afterVideo = 2;  // seconds
};
DESCRIBE(TickOpenBarPrePlay)
