/*
 * Fills the window before a level each time it is shown, and leads from its play button into the
 * level. OnShown sets texts and buttons by scene and window type. A press reaches OpenLevel, which
 * runs one routine: it sets the champion flag, asks whether the level can be had and then whether
 * there is a life, and ends in loading the scene, offering lives or refusing. isOpeningLevel keeps
 * a second press out meanwhile, and hasStoppedInput remembers whether this window has switched
 * touches off.
 */
#include "level/hud/MenuPlayPopup.h"

#include "analytics/LevelAnalytics.h"
#include "analytics/LoggingManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/RewardSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Input.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/Localization.h"
#include "level/boosters/CrownStreak.h"
#include "level/boosters/MenuPlayBoosterButtonListener.h"
#include "level/core/ChampionLevels.h"
#include "level/core/GameRelevantDatas.h"
#include "level/files/LevelDataStore.h"
#include "level/hud/GameUIManager.h"

DESCRIBE(MenuPlayPopup, Type, levelNumberText, playButtonText, playButton, ButtonClose, ButtonTryAgain, LivesBar,
         crownParentObject, Meadow, levelText, closestHarvestLevelText, isOpeningLevel, OpenLevel)

static auto play = Pressed(Buttons::Button_OpenLevel).Always([](Ref<Object> button) {
  if (auto window = button ? button->GetInParents<MenuPlayPopup>() : nullptr) window->OpenLevel();
});

std::string MenuPlayPopup::GetLevelText(int level) { return Format(Texts::Get("level"), level); }

// --- what it shows
void MenuPlayPopup::OnShown() {
  // After a load the flag stays set, so that no second load can start. Showing the window again is
  // what clears it.
  isOpeningLevel = false;
  auto scenes = SceneManagement::Instance;
  if (scenes && SceneManagement::IsCurrentSceneLevel()) scenes->ResetCrown();
  if (LivesBar) LivesBar->SetActive(SceneManagement::IsCurrentSceneLevel());
  if (crownParentObject) crownParentObject->SetActive(CrownStreak::IsOpen());
  if (Meadow) Meadow->SetActive(!CrownStreak::IsOpen());
  auto bars = GameUIManager::Instance;
  SetMenuPlay(StaticPlayerPref::CurrentLevel(), bars && bars->openTryAgain);
  ToggleButtonInteractions(true);
  ClosestHarvestLevelCheck();
}

void MenuPlayPopup::ClosestHarvestLevelCheck() {
  if (!closestHarvestLevelText) return;
  bool isOnMap = SceneManagement::IsCurrentSceneMap() && Type == MenuType::Normal;
  // The question is asked only for the normal window on the map. Elsewhere the number is 0, which
  // hides the text together with its parent.
  int levels = isOnMap ? LevelsToHarvest.Ask() : 0;
  closestHarvestLevelText->object->Parent()->SetActive(levels > 0);
  if (levels > 0) closestHarvestLevelText->UpdateText(levels);
}

void MenuPlayPopup::OnDisabled() {
  if (LivesBar) LivesBar->SetActive(false);
  // Does nothing unless this window is the one that has stopped the touches.
  SetInput(true);
  PopupEnums::OnDisabled();
}

void MenuPlayPopup::SetMenuPlay(int level, bool isTryAgain) {
  bool isStage = Type == MenuType::Champion;
  levelNumberText->Text = isStage ? Format(Texts::Get(levelText.ToText()), ChampionStage.Ask()) : GetLevelText(level);
  bool isInLevel = SceneManagement::IsCurrentSceneLevel();
  // In a scene that is neither a level nor the map only the number is written, and the buttons
  // stay as they are.
  if (!isInLevel && !SceneManagement::IsCurrentSceneMap()) return;
  // The wish to try again counts only inside a level. If openTryAgain is still set on the map, the
  // window says "play" and can be closed.
  bool triesAgain = isInLevel && isTryAgain;
  playButtonText->Key = triesAgain ? "tryAgain" : "play";
  ButtonClose->object->SetActive(!triesAgain);
  ButtonTryAgain->object->SetActive(triesAgain);
  Close_Click_Popup = !triesAgain;  // the lost level has nothing to go back to
}

void MenuPlayPopup::ToggleButtonInteractions(bool isUsable) {
  playButton->IsUsable = ButtonClose->IsUsable = isUsable;
  ToggleBoosters(isUsable);
}
void MenuPlayPopup::ToggleBoosters(bool isUsable) {
  for (auto& booster : object->GetAllInChildren<MenuPlayBoosterButtonListener>())
    booster->Get<Button>()->IsUsable = isUsable;
}

// --- opening the level
static void SetIsChampionLevel(bool isChampion) {
  auto& scenes = *SceneManagement::Instance;
  scenes.IsChampionLevel = isChampion;
  if (isChampion) scenes.ChampionStage = MenuPlayPopup::ChampionStage.Ask();
  Log::Info("Set IsChampionLevel {0}", isChampion ? "True" : "False");
}

bool MenuPlayPopup::HasLife() {
  // If nobody answers for the lives, the player is not held back. Otherwise 0 lives still pass
  // while HasUnlimited is set.
  if (RewardSlots::CurrentLives.IsEmpty()) return true;
  auto lives = RewardSlots::CurrentLives.Ask();
  return lives.Life > 0 || lives.HasUnlimited;
}

void MenuPlayPopup::OpenLevel() {
  if (!isOpeningLevel) Run(OpenLevelCor());
}

Routine MenuPlayPopup::OpenLevelCor() {
  // Begins is raised only for the champions' window; a normal level can begin without asking it.
  bool canBegin = Type != MenuType::Champion || ChampionLevels::Begins.Raise();
  LevelAnalytics::FetchLevelModifierData.Raise(StaticPlayerPref::CurrentLevel(), 1);
  SetIsChampionLevel(Type == MenuType::Champion);
  // A refusal by the league and a level that can't be had end the same way, and RefuseOffline
  // takes back the champion flag that was set just before.
  if (!canBegin || !LevelDataStore::CanBeHad(StaticPlayerPref::ChampionLevelOrCurrentLevel())) {
    RefuseOffline();
    co_return;
  }
  isOpeningLevel = true;
  ButtonClose->IsUsable = false;
  ToggleBoosters(false);
  if (HasLife()) {
    co_await LoadLevel();
  } else {
    // Cleared before the shop opens, so that play can be pressed again once there are lives.
    isOpeningLevel = false;
    OfferLives();
  }
  SetInput(true);
  ToggleButtonInteractions(true);
}

void MenuPlayPopup::RefuseOffline() {
  SceneManagement::Instance->IsChampionLevel = false;
  Log::Info("Set IsChampionLevel  is false -NO CONNECTION-");
  WindowManager::Instance->CloseAllWindows();
  ButtonListenerManager::OpenNoInternetPopup();
}

void MenuPlayPopup::OfferLives() {
  auto& windows = *WindowManager::Instance;
  // A life shop that is already open is closed first, so that it opens anew with top priority.
  if (windows.IsOpen(windows.LifeShop)) windows.CloseWindow(windows.LifeShop);
  windows.OpenWindow(windows.LifeShop, WindowOpenOrders::TopPriority);
}

// In a level this begins it anew. What is still flying lands first, except in the first levels: they have no map yet.
Routine MenuPlayPopup::LoadLevel() {
  SceneChange change(Format("Level{0}", StaticPlayerPref::ChampionLevelOrCurrentLevel()));
  change.waitSeconds = 2;
  change.openLoadingScreen = true;
  bool isInLevel = SceneManagement::IsCurrentSceneLevel();
  bool isFirstSession = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::firstSession) == 0;
  // Only a restart within the first session is not additive. From the map, or in any later
  // session, the level is loaded additively.
  change.additive = !isInLevel || !isFirstSession;
  // A restart replaces the scene by one of the same name: for level 13 both names are "Level13".
  if (isInLevel && change.additive) change.previousScene = change.sceneName;

  auto level = GameRelevantDatas::Instance;
  if (isInLevel && level) level->GameFailedSceen(true);
  if (!isFirstSession) {
    // The wait below may take a while, and touches during it could start something else in a level
    // about to go.
    SetInput(false);
    bool isLifeOwed = isInLevel && level && !level->FirstInput;  // else the first tap has cost it
    if (isLifeOwed) RewardSlots::SpendLife.Raise();
    co_await Until(&InOutManager::GetInOutFinished);
    co_await Seconds(0.1f);
  }
  LoggingManager::CreateQALog("Level Information", "LEVEL OPEN");
  SceneManagement::Instance->ResetMapMoveVariables();
  SceneManagement::Instance->LoadScene(change);
}

// Whatever ends the window while it waits gives the player the buttons back.
void MenuPlayPopup::SetInput(bool isOn) {
  // hasStoppedInput is the opposite of isOn once the wanted state is reached. SetInput(true) with
  // nothing stopped compares true with false and returns, so touches switched off elsewhere stay
  // off.
  if (isOn != hasStoppedInput) return;
  hasStoppedInput = !isOn;
  Pointer::SetEnabled(isOn);
}
