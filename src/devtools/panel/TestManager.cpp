/*
 * Makes the panel, switches test mode on and off, and shows what fits the present state. Make
 * creates the panel once; OnStart fills it and unlocks it if access is already open, otherwise
 * ActiveTest compares what is typed. passwordActive decides whether Show offers the sections or
 * the lock. The stored tester flag outlives the panel, and SetTester changes it together with the
 * remote path and the analytics property. CloseTests puts zoom, frame rate and physics back before
 * it destroys the panel.
 */
#include "devtools/panel/TestManager.h"

#include "app/popups/DeviceButtonManager.h"
#include "app/scenes/CanvasManager.h"
#include "devtools/panel/Dropdown.h"
#include "devtools/panel/TestAccess.h"
#include "engine/Scenes.h"
#include "foundation/common/CommitHashLoader.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/prefs/TestLevels.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/core/GameStateManager.h"
#include "level/core/PhysicsSettings.h"
#include "level/core/ScoreManager.h"
#include "level/files/CustomUrlEvaluator.h"
#include "liveops/notifications/NotificationManager.h"
#include "online/tournament/TournamentStarAddedListener.h"
#include "platform/analytics/Analytics.h"

DESCRIBE(TestManager, whole, panel, edge, sectionsButton, lockPassword, input, lockStatusText, commitHashText, score,
         currentSpentTimeHolder, passwordActive, genericObject, sectionObject, activeColor, Show, ClosePopup,
         ActiveTest, CloseTests, Generics, newDateInput, newTimeInput, welcomeBackInput, setDate, networkLocalDate,
         toggleNetworkDeviceTimeButton, welcomeBacklastClaimText, exitDateTimeText, NotificationToggle,
         NotificationToggleBg, UpdateDateTime, ResetDateTime, ToggleNetworkDeviceTime, SetWelcomeBackLastClaim,
         SetExitDateTime, SetNotificationState, mapLevel, maxOrthographicSize, CompleteXLevels, GameWin, GameLose,
         RemainingMoveSetOne, OpenTestLevel, OpenOlderLevel, CameraZoomOut, coinInputField, languageDropdown,
         targetFrameRateText, IAPTestPopup, SetCoin, ClaimTurboHarvest, ClearRemoveAdsPref, ClearPlayerPrefs,
         ClearNakamaSession, ClearBundleCache, SetTargetFrameRate, OpenIAPTestPopup, OpenNewCampaignPopup, CompressFile,
         DecompressFile, StoreStarCountInTournamentCache, RetrieveTournamentCacheStarCount)

void TestManager::Make() {
  // Taps and scene loads may both come here while the panel exists, and there must be only one.
  if (Instance) return;
  auto made = Template("devtools/panel/Panel").Create({}, Scenes::Lasting());
  made->Get<Canvas>()->Camera = CanvasManager::Instance->UICamera;
}

static void ReportTester(bool isTester) {
  Analytics::Instance->SetUserProperty("isTestUser", isTester ? "true" : "false");
}
static void SetTester(bool isTester) {  // the game server follows
  // Stored before the path is refreshed, as the refresh gets no argument that would tell it the
  // new state.
  StaticPlayerPref::SetIsTestUser(isTester);
  CustomUrlEvaluator::Instance->RefreshRemotePath();
  ReportTester(isTester);
}

void TestManager::OnStart() {
  constexpr std::size_t shortHash = 10;
  commitHashText->Text = CommitHashLoader::CommitHash().substr(0, shortHash);
  Generics(genericObject[0]);
  ShowTime();
  ShowStoredTimes();
  ShowDevice();
  if (TestAccess::IsOpen()) ActiveTestButtons();
  // Reported again when a fetch has completed, with the flag as it is by then.
  FireEventAndRemoteManager::Instance->ContinueAfterFetchCompleted.Add(
      this, [](FetchStatus) { ReportTester(StaticPlayerPref::IsTestUser()); });
}

// Below the top bar of a level, where balls only fall by, or below the buttons beside the road.
static void Place(Frame& edge, bool isInLevel) {
  // In a level the panel's edge hangs 268 below the top of the screen, elsewhere it stands 216
  // above the bottom. The pivot changes with the anchor, so that the offset is measured from the
  // same side.
  edge.Anchor = isInLevel ? "Left Top" : "Left Bottom";
  edge.Pivot.y = isInLevel ? 1 : 0;
  edge.Offset.y = isInLevel ? -268 : 216;
}
// The panel outlasts levels, so what belongs to a level is looked up anew each frame. The score's
// parent is hidden while the code is missing or there is no ScoreManager.
void TestManager::OnLateUpdate() {
  Place(*edge, bool(GameStateManager::Instance));
  auto points = ScoreManager::Instance;
  score->object->Parent()->SetActive(passwordActive && points);
  if (points) score->Text = std::to_string(points->GameScore());
}

// --- in
void TestManager::Show() {
  panel->SetActive(true);
  sectionsButton->SetActive(passwordActive);
  lockPassword->SetActive(!passwordActive);
}
void TestManager::ClosePopup() {
  IAPTestPopup->SetActive(false);
  panel->SetActive(false);
}
// A folded panel is still active, so its scale has to be asked, too. While it is folded, the back
// button isn't taken by it.
bool TestManager::IsSeen() const { return panel->IsActive() && whole->LocalScale().x > 0; }
void TestManager::Fold(bool isFolded) { whole->SetLocalScale(isFolded ? Vector2() : Vector2{1, 1}); }

void TestManager::ActiveTest() {
  bool isRight = TestAccess::Instance->Matches(input->Text);
  // Emptied whether the code was right or wrong, but only after the comparison.
  input->Set("");
  if (isRight) return ActiveTestButtons();
  lockStatusText->Text = " WRONG PASSWORD! \nPlease try again..";
}
void TestManager::ActiveTestButtons() {
  TestAccess::Instance->Remember();
  lockStatusText->Text = "";
  // Has to be set before Show, which chooses between the lock and the sections by it.
  passwordActive = true;
  currentSpentTimeHolder->SetActive(true);
  // OnStart comes here as well when access is already open; a closed panel then stays closed.
  if (panel->IsActive()) Show();
  SetTester(true);
}

static auto back = DeviceButtonManager::TakenAbove.Always([] {
  auto panel = TestManager::Instance;
  if (!panel || !panel->IsSeen()) return false;
  for (auto& list : panel->object->GetAllInChildren<Dropdown>())
    if (list->Close()) return true;
  // An open popup goes first, the panel itself only with a later press.
  if (panel->IAPTestPopup->IsActive()) panel->IAPTestPopup->SetActive(false);
  else panel->ClosePopup();
  return true;
});

// --- out
void TestManager::CloseTests() {
  // If the code stayed stored while the tester flag is kept, the next scene to load would make the
  // panel again.
  TestAccess::Instance->Forget();
  EndTime();
  // CameraZoomOut goes back and forth, so without this condition it would zoom out a near camera.
  if (IsZoomedOut()) CameraZoomOut();
  Storage::Delete("targetFrameRate");
  NotificationManager::Instance->TestNotification = false;
  // The value from the remote config comes first, and the default only where that gives none; the
  // same holds for the time step below.
  if (auto gravity = GravityManager::Instance; gravity && !gravity->TryUpdateValueFromRemoteConfig())
    gravity->RestoreDefault();
  if (auto step = TimeScaleManager::Instance; step && !step->TryUpdateValueFromRemoteConfig()) step->RestoreDefault();
  TournamentStarAddedListener::StarCache->Clear();
  SetTester(TestLevels::AreThere());  // the real rankings are not for such levels
  object->Destroy();
}
// Nobody can test with a build that has no code: another one was there before.
static auto endLeftOverTests = Scenes::Loaded.Always([](Ref<Object>) {
  bool canTest = !TestAccess::Instance->passwordTest.empty();
  if (StaticPlayerPref::IsTestUser() && !canTest && !TestLevels::AreThere()) SetTester(false);
});

// --- tabs
void TestManager::Generics(Ref<Object> tab) {
  // Tabs and sections belong together by index, so both lists need the same order and length. A
  // tab that isn't in the list hides all sections.
  for (std::size_t i = 0; i < genericObject.size(); ++i) {
    bool isChosen = genericObject[i] == tab;
    genericObject[i]->Get<Picture>()->Color = isChosen ? activeColor : Color();
    sectionObject[i]->SetActive(isChosen);
  }
}
