// Shows the goals for a moment before the level begins.
#include "ads/AdsManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/TickBase.h"
#include "level/hud/Bar_PrePlay_Popup.h"

class TickOpenBarPrePlay : public TickBase {
  Routine Tick() override {
    while (IsLevelCovered()) co_await NextFrame();
    auto windows = WindowManager::Instance;
    auto window = windows ? windows->Bar_PrePlay_Popup : nullptr;
    if (!window) co_return;
    auto opening = windows->OpenWindow(window, WindowOpenOrders::TopPriority, true, false, true);

    auto movement = window->GetInChildren<TweenSequence>();
    bool hasOffer = window->Get<Bar_PrePlay_Popup>()->HasOffer();
    int coming = hasOffer ? withOffer : withoutOffer;
    movement->StartSequence(coming);
    co_await Seconds(0.1f);
    co_await Seconds(movement->GetSequenceDuration(coming));
    if (hasOffer) movement->StartSequenceAsLoop(attention, 4);

    float secondsShown = hasOffer ? 3 : 0.75f;
    for (float shown = pause; shown < secondsShown && !opening.IsDone(); shown += pause) {
      co_await Seconds(pause);
      if (AdsManager::IsVideoPlaying()) secondsShown = shown + afterVideo;
    }
    while (AdsManager::IsVideoPlaying()) co_await NextFrame();  // its ball is for this level
    if (!opening.IsDone()) windows->CloseWindow(window);        // also if another window hides it
  }

  static bool IsLevelCovered() {
    auto scenes = SceneManagement::Instance;
    if (!scenes) return false;
    auto& first = scenes->MainMenuToGameScene;
    bool isFirstScreenShown = StaticPlayerPref::LastOpenedLevel() < 5 && !first.empty() && first[0].loadingObject &&
                              first[0].loadingObject->IsActiveInTree();
    return isFirstScreenShown || scenes->IsLoadingScreensActive;
  }

  static constexpr int withoutOffer = 0, withOffer = 2, attention = 3;
  static constexpr float pause = 0.05f, afterVideo = 2;  // seconds
};
DESCRIBE(TickOpenBarPrePlay)
