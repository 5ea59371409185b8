/*
 * Asks for the window of a level under various conditions and checks whether it opens and what it
 * shows. Opens raises the same request as the map does, plays two frames, compares the current
 * level with the outcome and closes everything again, so that calls can follow each other. The
 * other tests switch a window on directly or press a button.
 */
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/hud/GameUIManager.h"
#include "level/hud/MenuPlayPopup.h"
#include "platform/delivery/ContentDelivery.h"

struct LevelStart : testing::Test {
  TestWorld world;
  Ref<Object> root = world.Load(R"({
    "SceneManagement": {}, "GameUIManager": {}, "WindowManager": { "menuPlay": "Popup_MenuPlay" },
    "children": [{ "use": "level/hud/MenuPlay", "active": false }] })");
  Ref<MenuPlayPopup> window = root->Child("Popup_MenuPlay")->Get<MenuPlayPopup>();

  LevelStart() {
    Scenes::Active()->Name = "Map0";
    // Level 7 is what Opens asks for by default, so its data and its map are loaded beforehand.
    for (auto* address : {"ScriptableLevel7", "Map0"}) ContentDelivery::Instance->Load(address);  // on the device
  }
  bool Opens(int level = 7, bool isPlayable = true) {
    // A level other than the one asked for, so that a refusal can be told from a success: the
    // current level becomes 7 if the window opens and has to stay 1 if not.
    StaticPlayerPref::SetCurrentLevel(1);
    LevelSlots::OpenMenuPlay.Raise(level, isPlayable, true);
    world.Frames(2);
    bool isOpen = window->object->IsActive();
    EXPECT_EQ(StaticPlayerPref::CurrentLevel(), isOpen ? level : 1);
    WindowManager::Instance->CloseAllWindows();
    return isOpen;
  }
};

TEST_F(LevelStart, WaitsForTheMapToBeAtRest) {
  auto& scenes = *SceneManagement::Instance;
  EXPECT_TRUE(Opens());
  EXPECT_FALSE(Opens(7, false)) << "locked";
  // Each hindrance is set alone and taken back before the next, so a refusal has one cause. The
  // last call shows that none of them leaves a trace.
  GameUIManager::Instance->ActiveCoinInOutParticles = true;
  EXPECT_FALSE(Opens());
  GameUIManager::Instance->ActiveCoinInOutParticles = false;
  scenes.loadingImageActive = true;
  EXPECT_FALSE(Opens());
  scenes.loadingImageActive = false;
  Scenes::Active()->Name = "LevelCommon";
  EXPECT_FALSE(Opens());
  Scenes::Active()->Name = "Map0";
  EXPECT_TRUE(Opens());
}

TEST_F(LevelStart, OffersALostLevelAgainWithoutCrowns) {
  Scenes::Active()->Name = "LevelCommon";
  // The crowns are kept twice, in the running game and in the stored value. Both have to fall to
  // 0, or a restart would bring them back.
  SceneManagement::Instance->CrownControl = 2;
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::crownStatus, 2);
  StaticPlayerPref::SetCurrentLevel(7);
  // Set before the window is switched on, as its texts and buttons are checked at once, without a
  // frame in between.
  GameUIManager::Instance->openTryAgain = true;
  window->object->SetActive(true);
  EXPECT_EQ(window->levelNumberText->Shown(), "LEVEL 7");
  EXPECT_EQ(window->playButtonText->Shown(), "TRY AGAIN");
  EXPECT_TRUE(window->ButtonTryAgain->object->IsActive());
  EXPECT_FALSE(window->ButtonClose->object->IsActive());
  EXPECT_EQ(SceneManagement::Instance->CrownControl, 0);
  EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::crownStatus), 0);
}

TEST(NewLevels, AreOnlyCountedDownWithTheNetworksTime) {
  TestWorld world;
  auto root = world.Load(R"({ "WindowManager": { "purchaseNoInternet": "Popup_NoInternet" },
    "children": [{ "use": "app/popups/NoInternet", "active": false }] })");
  Scenes::Active()->Name = "Map0";
  // This world has no source of network time, so the press leads to the window about the missing
  // connection instead of a countdown.
  Pressed(Buttons::Button_NewLevelsComingSoon).Raise({});
  world.Frames(2);
  EXPECT_TRUE(root->Child("Popup_NoInternet")->IsActive());
}
