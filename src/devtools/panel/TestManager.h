// The testers' panel: a button at the left edge opens it, the access code its tabs. What its tools change is stored at
// once. `content/devtools/panel/` has its look: a tab is a template there, whose buttons call operations of the
// components on it, or of this one. Wrong input does nothing but for a line in the log.
#pragma once
#include "engine/Task.h"
#include "engine/View.h"

class Dropdown;

class TestManager : public LastingSingleton<TestManager> {
 public:
  static void Make();  // unless it is there

  // --- getting in and out: TestManager.cpp
  Ref<Object> whole, panel;
  Ref<Frame> edge;             // the button and what else is always seen
  Ref<Object> sectionsButton;  // all that the code opens
  Ref<Object> lockPassword;    // what asks for it
  Ref<TextField> input;
  Ref<Label> lockStatusText, commitHashText;
  Ref<Label> score;  // of the running level
  Ref<Object> currentSpentTimeHolder;
  bool passwordActive = false;  // open in this run
  void Show();
  void ClosePopup();  // the button at the edge stays
  void ActiveTest();  // is it the code?
  void CloseTests();  // leaves test mode, and ends all that the panel keeps up
  bool IsSeen() const;
  void Fold(bool isFolded);  // nothing of it covers the game
  // To the testers' game server, or back: TestServer.cpp. The last call counts.
  static Task<> RefreshNakama(bool isTestUser);
  static Task<> ServerChange();  // until the last one is over

  // --- tabs
  std::vector<Ref<Object>> genericObject, sectionObject;  // the tabs, and what each shows
  Color activeColor{246 / 255.0f, 159 / 255.0f, 222 / 255.0f, 1};
  void Generics(Ref<Object> tab);

  // --- time: TimeTools.cpp
  Ref<TextField> newDateInput, newTimeInput, welcomeBackInput;
  Ref<Label> setDate, networkLocalDate, toggleNetworkDeviceTimeButton, welcomeBacklastClaimText, exitDateTimeText;
  Ref<Toggle> NotificationToggle;
  Ref<Picture> NotificationToggleBg;
  void UpdateDateTime();  // all clocks stand still at the time that is written
  void ResetDateTime();
  void ToggleNetworkDeviceTime();
  void SetWelcomeBackLastClaim();  // so many days from now
  void SetExitDateTime();
  void SetNotificationState(bool isOn);  // each comes after a minute

  // --- levels: LevelTools.cpp
  Ref<TextField> mapLevel;
  float minOrthographicSize = -1, maxOrthographicSize = 35;
  void CompleteXLevels();  // just these are won, with three stars
  void GameWin();
  void GameLose();
  void RemainingMoveSetOne();
  void OpenTestLevel() { OpenOlderLevel(9999); }
  void OpenOlderLevel(int level);
  void CameraZoomOut();  // and back
  bool IsZoomedOut() const;

  // --- goods and the device: OtherTools.cpp
  Ref<TextField> coinInputField;
  Ref<Dropdown> languageDropdown;
  Ref<Label> targetFrameRateText;
  Ref<Object> IAPTestPopup;
  void SetCoin();
  void ClaimTurboHarvest();
  void ClearRemoveAdsPref();
  void ClearPlayerPrefs();  // and ends the game: the next start is a first one
  void ClearNakamaSession();
  void ClearBundleCache();
  void SetLanguage(int index);
  void SetTargetFrameRate(int framesPerSecond);
  void OpenIAPTestPopup();
  void OpenNewCampaignPopup(Ref<Object> tier);  // by its name: "SmallA"
  void CompressFile(std::string path);          // in the game's own folder
  void DecompressFile(std::string path);
  void StoreStarCountInTournamentCache(int stars);
  void RetrieveTournamentCacheStarCount(int unixSeconds);

 private:
  void OnStart() override;
  void OnLateUpdate() override;
  void ActiveTestButtons();
  void ShowTime();
  void ShowStoredTimes();
  void EndTime();
  void ShowDevice();
};
