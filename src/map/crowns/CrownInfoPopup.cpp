// The window that explains crowns, and its button beside the road.
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/boosters/CrownStreak.h"
#include "map/LevelUnlockManager.h"
#include "map/RoadButtons.h"

class CrownInfoPopup : public PopupEnums {
  void OnShown() override { PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::CrownInfoFirstOpen, 1); }
};
DESCRIBE(CrownInfoPopup)

class CrownButton : public Component, public IRoadFeature {
 public:
  // OnUpdate reads SceneManagement without asking whether it is there, so the button mustn't show
  // without it.
  bool IsBesideRoad() const override { return SceneManagement::Instance && CrownStreak::IsOpen(); }
  Ref<Picture> Icon;
  std::vector<Sprite> Crowns;  // by their number

 private:
  // Crowns needs a sprite for every value that CrownControl can take, 0 included: at() throws for
  // a number beyond the list.
  void OnUpdate() override { Icon->Sprite = Crowns.at(std::size_t(SceneManagement::Instance->CrownControl)); }
};
DESCRIBE(CrownButton, Icon, Crowns)

// --- buttons
static void OpenCrowns(Ref<Object>) {
  WindowManager::Instance->OpenWindow(WindowManager::Instance->CrownPopup, WindowOpenOrders::NormalPriority);
}
static auto info = Pressed(Buttons::Button_CrownInfo).Always(&OpenCrowns);
static auto mapButton = Pressed(Buttons::Button_Crown_MapButton).Always(&OpenCrowns);

static auto goOn = Pressed(Buttons::Button_Continue).Always([](Ref<Object>) {
  auto& windows = *WindowManager::Instance;
  // The press counts only if this closes the crown window; otherwise nothing more happens.
  if (!windows.CloseWindow(windows.CrownPopup)) return;
  int next = StaticPlayerPref::LastOpenedLevel() + 1;
  // With 12 won, the menu is asked for level 13. The second value says whether 13 is unlocked: it
  // is false if UnlockedLevel is still 12.
  LevelSlots::OpenMenuPlay.Raise(next, LevelUnlockManager::Instance->UnlockedLevel() >= next, false);
});
