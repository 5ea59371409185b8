#include "online/save/PlayerDataManager.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/Waiting.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/ImageScaler.h"
#include "app/scenes/MainMenuFadeOut.h"
#include "app/scenes/SceneManagement.h"
#include "engine/DateTime.h"
#include "engine/Input.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerId.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/AnimatedText.h"
#include "level/core/GameStateManager.h"
#include "level/endings/WinSteps.h"
#include "liveops/pass/BattlePassManager.h"
#include "online/backend/AppleSignAuthorization.h"
#include "online/backend/FacebookHelper.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/save/AccountCopies.h"
#include "online/save/NakamaPlayerDataManager.h"
#include "online/save/PlayerFile.h"
#include "online/teams/NakamaClientRpcExtensions.h"
#include "online/teams/NakamaTeamManager.h"
#include "platform/social/AppleLogin.h"
#include "platform/social/FacebookLogin.h"
#include "platform/social/SocialEvents.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(PlayerDataManager, SavePlayerDataAll, GetLevelStarsAndTotalStars, FacebookLoggedIn, AppleLoggedIn, IsLoggedIn,
         FacebookLogin, FacebookLogOut, SignInWithApple, SignOutWithApple, DeleteAppleAccount, ConfirmDelete,
         PrintPlayerData, WritePlayerData, PrintWhetherTextIsKept, isSaving, isFileInUse, isFading)

static void LogProblem(const char* what, const std::exception& error) { Log::Warning("{0}: {1}", what, error.what()); }

// --- the start
void PlayerDataManager::OnAwake() {
  LevelStarController::StarsImproved.Add(this, [this] {
    playerDataRequiresUpdate = 1;
    if (!GameStateManager::IsWon()) SavePlayerDataAll();  // else a step of the win saves them, with all else it brings
  });
  PurchaserManager::GoodsGiven.Add(this, [this] {  // what was paid for follows the player, whether or not he plays on
    playerDataRequiresUpdate = 1;
    SavePlayerDataAll();
  });
  BattlePassManager::VipStatusChanged.Add(this, [this] {  // if its season is over, the file may have the next one's
    playerDataRequiresUpdate = 1;
    SavePlayerDataAll();
  });
  AppleSignAuthorization::Authorized.Add(this, [this](std::string) {
    if (!FacebookLoggedIn()) OnLogin().Forget();
  });
  SceneManagement::SceneFocused.Add(this, [this](SceneType) {  // his copy may wait for the end of another one's level
    if (IsLoggedIn() && AccountCopies::IsAnothers(playerId)) SavePlayerDataAll();
  });
}
void PlayerDataManager::OnStart() {
  AppleLogin::Instance->Revoked.Add(this, [this](std::string) { SignOutWithApple(); });
  ResumeFacebook().Forget();
  Run(ForgetEndedLogins());
  if (AppleLoggedIn()) playerDataRequiresUpdate = 1;  // without a network nobody says that this login still counts
  owing = Run(SaveWhatIsOwed());
  NakamaInitializer::HasBegunLate.Add(this, [this] {  // the next try mustn't wait for minutes now
    owing.Stop();
    owing = Run(SaveWhatIsOwed());
  });
}
Task<> PlayerDataManager::ResumeFacebook() {
  co_await FacebookHelper::InitializeOnceAsync();
  SocialEvents::Instance->Send("ActivateApp");
  if (FacebookLoggedIn()) co_await OnLogin();
  else co_await ChangeAccount();  // the game server wasn't there when he signed out
}

// It waits before it tries, as most changes are saved by who makes them: a win by a step of its level.
Routine PlayerDataManager::SaveWhatIsOwed() {
  constexpr float shortest = 5, longest = 300;  // seconds between two tries
  auto isOwed = [] { return playerDataRequiresUpdate == 1; };
  for (float pause = shortest;; pause = isOwed() ? std::min(2 * pause, longest) : shortest) {
    co_await Until([=] { return isOwed() && InternetConnectionListener::IsOnline(); });
    co_await Seconds(pause);
    if (isOwed()) SavePlayerDataAll();
    co_await Until([this] { return !isSaving; });
  }
}

// Who leaves the game may go on playing on another device, so what has changed is sent at once. A phone gives the game
// some seconds for that; what doesn't arrive in them comes with the next start. When he is back, the file may be newer.
void PlayerDataManager::OnPause(bool isPaused) {
  constexpr double longEnough = 60;  // seconds, to have played elsewhere
  if (isPaused) leftAt = DeviceClock::Uptime();
  bool mayBeNewer = DeviceClock::Uptime() - leftAt >= longEnough;
  SaveFile(mayBeNewer).Forget();
}

static constexpr int patience = 30;  // seconds until the game server must be there
Task<bool> PlayerDataManager::WaitForNakama() {
  auto root = NakamaInitializer::Instance;
  if (!root) co_return false;
  bool isThere = co_await root->WaitInitializationAsync(patience);
  if (!isThere) Log::Warning("Nakama module failed to initialize within specified timeout.");
  co_return isThere;
}

// --- saving
void PlayerDataManager::SavePlayerDataAll() {
  isSaveDue = true;
  if (!isSaving) SaveWhatIsDue().Forget();
}

Task<> PlayerDataManager::SaveWhatIsDue() {
  isSaving = true;
  while (std::exchange(isSaveDue, false)) {
    co_await SaveFile();  // first: it may have something newer
    auto data = PreparePlayerData();
    bool isServerSafe = co_await SaveOnServer();  // or there is nothing of his to be saved there
    bool hasChanged = data.Write() != PreparePlayerData().Write();
    if (isServerSafe && IsFileSafe() && !hasChanged) playerDataRequiresUpdate = 0;
  }
  isSaving = false;
}

bool PlayerDataManager::IsFileSafe() const {
  return !IsLoggedIn() || inFile == playerId.Get() + PreparePlayerData().Write();
}

Task<> PlayerDataManager::SaveFile(bool mayBeNewer) {
  auto account = session;  // he may sign out meanwhile: what he has is still sent
  int login = logins;
  while (isFileInUse || isDeleting) co_await NextFrame();  // what is gone stays gone
  if (login == logins) account = session;                  // the former one may have been too old
  if (mayBeNewer) inFile.clear();
  if (!account && !IsLoggedIn()) co_return;
  if (inFile == (account ? account->PlayerId : playerId.Get()) + PreparePlayerData().Write()) co_return;
  isFileInUse = true;
  try {
    if (!account) account = co_await Connect();
    auto own = co_await PlayerFile::Exchange(*account);
    inFile = account->PlayerId + own;
  } catch (const std::exception& error) {
    LogProblem("The player's file isn't saved", error);
    session.reset();  // it may be too old
    playerDataRequiresUpdate = 1;
  }
  isFileInUse = false;
}

// The player may sign in or out during each question.
Task<bool> PlayerDataManager::SaveOnServer() {
  auto root = NakamaInitializer::Instance;
  if (!root || !root->IsPlayerOnline()) co_return false;
  try {
    auto player = co_await root->SessionProvider->PrepareSessionAsync();
    if (!NakamaSessionProvider::HasDisplayName()) {
      auto account = co_await root->Client->GetAccountAsync(player);
      NakamaSessionProvider::UpdatePrefs(account.User.DisplayName, player.UserId);
    }
    if (IsLoggedIn() && AccountCopies::IsAnothers(playerId)) co_return false;  // his own is still to come
    // Who signs in with the phone's maker owns the phone, and so its place in the rankings.
    if (!AppleLoggedIn() && AccountCopies::IsAnothersPlayer(player.UserId)) co_return !FacebookLoggedIn();
    bool hasPlace = NakamaSessionProvider::HasDisplayName();
    if (hasPlace) AccountCopies::PlayerOnServer = player.UserId;
    auto data = PreparePlayerData();
    PlayerData copy(data);
    copy.hasChangedName = StaticPlayerPref::HasChangedNameOnce();
    copy.removeAds = data.removeAds;
    co_await root->PlayerDataManager->SaveOrFailAsync(copy);
    if (!hasPlace) co_return true;  // his name will bring the score along
    auto current = co_await root->SessionProvider->PrepareSessionAsync();
    if (current.UserId != player.UserId) co_return false;
    bool isSent = co_await root->LeaderboardManager->SendScoreAsync(data.lastOpenedLevel, data.TotalStars());
    if (isSent) co_await UpdateTeamScore();
    co_return isSent;
  } catch (const std::exception& error) {
    LogProblem("The game server hasn't saved the player's progress", error);
  }
  co_return false;
}

Task<> PlayerDataManager::UpdateTeamScore() {
  auto team = NakamaTeamManager::CurrentUserTeam();
  if (!team || !IsTeamMember(team->CurrentUserRole)) co_return;
  try {
    auto& root = *NakamaInitializer::Instance;
    auto session = co_await root.SessionProvider->PrepareSessionAsync();
    co_await NakamaClientRpcExtensions::RpcUpdateTeamScoreAsync(*root.Client, session, team->Id);
    co_await root.TeamManager->RefreshCurrentUserTeamAsync();
  } catch (const std::exception& error) {
    LogProblem("The team's score is still the old one", error);  // the next win brings this one along
  }
}

// --- signing in
bool PlayerDataManager::FacebookLoggedIn() { return ::FacebookLogin::Instance->IsLoggedIn(); }
bool PlayerDataManager::AppleLoggedIn() { return AppleSignAuthorization::IsSignedIn(); }

static constexpr Stored<std::string> loginOfPlayer{"loginOfPlayer"};  // which one playerId comes from

Task<BackendSession> PlayerDataManager::Connect() {
  int login = logins;
  auto& service = *BackendService::Instance;
  std::string used = FacebookLoggedIn() ? "facebook" : "apple";
  auto answer = FacebookLoggedIn() ? service.LoginWithFacebook(::FacebookLogin::Instance->AccessToken())
                                   : service.LoginWithApple(AppleSignAuthorization::IdentityToken());
  auto opened = co_await answer;
  if (login == logins) {  // else he has signed out meanwhile
    session = opened;
    // If the same login has another account now, the former one was deleted, perhaps on another device.
    bool isGone = loginOfPlayer.Get() == used && playerId.Get() != opened.PlayerId;
    if (isGone && playerId.Get() == AccountCopies::Owner.Get()) AccountCopies::Owner = "";
    playerId = opened.PlayerId;
    loginOfPlayer = used;
  }
  co_return opened;
}

void PlayerDataManager::TellOfLogin() {
  Pointer::TapIsAnswered();  // the same button does the opposite now
  LoginChanged.Raise();
}

// However it ends, the screen comes back, and the game server hears who the player is: that may take longer.
Task<> PlayerDataManager::OnLogin() {
  int login = ++logins;
  playerDataRequiresUpdate = 1;  // the file of this account may be behind
  TellOfLogin();
  co_await SaveFile();
  if (login != logins) co_return;
  LoginChanged.Raise();  // the player's id may be known now
  ScreenFadeOut();
  if (FacebookLoggedIn()) co_await ChangeAccount();
  SavePlayerDataAll();
}

// After most starts the game server knows the login already. The player may sign in or out while it is asked.
Task<> PlayerDataManager::ChangeAccount() {
  bool isThere = co_await WaitForNakama();
  if (!isThere) co_return;
  auto& sessions = *NakamaInitializer::Instance->SessionProvider;
  try {
    auto session = co_await sessions.PrepareSessionAsync();
    if (NakamaSessionProvider::IsFacebookAuthenticated(session) == FacebookLoggedIn()) co_return;
  } catch (const std::exception& error) {
    LogProblem("The game server doesn't say who the player is", error);
  }
  if (FacebookLoggedIn()) co_await sessions.LinkFacebookAsync();
  else co_await sessions.LogOutFacebookAsync();
}

Task<> PlayerDataManager::FacebookLogin() {
  if (IsLoggedIn() || std::exchange(isAsking, true)) co_return;
  co_await Run(FadeToBlack());
  try {
    co_await FacebookHelper::LogInAsync();
  } catch (const std::exception& error) {
    LogProblem("Facebook Auth Failed", error);
  }
  isAsking = false;
  if (FacebookLoggedIn()) co_await OnLogin();
  else ScreenFadeOut();
}

Task<> PlayerDataManager::SignInWithApple() {
  auto apple = AppleSignAuthorization::Instance;
  if (!apple || IsLoggedIn() || std::exchange(isAsking, true)) co_return;
  co_await apple->SignInWithApple();  // OnLogin follows from it
  isAsking = false;
}

// --- the screen meanwhile. Who waits longer for his file than this goes on playing until it comes.
static constexpr float longestFade = 5;  // seconds

Routine PlayerDataManager::FadeToBlack() {
  auto fade = MainMenuFadeOut::Instance;
  if (!fade || !SceneManagement::IsCurrentSceneMap() || SceneManagement::IsSceneChanging()) co_return;
  isFading = true;
  Pointer::SetEnabled(false);
  if (auto image = fade->object->GetInChildren<ImageScaler>()) image->Scale(0.5f, 0.25f);
  fade->FadeBlack();
  fadeEnd.Stop();
  fadeEnd = Run(EndLongFade());
  co_await Seconds(0.75f);
}
Routine PlayerDataManager::EndLongFade() {
  co_await Seconds(longestFade);
  ScreenFadeOut();
}
void PlayerDataManager::ScreenFadeOut() {
  if (!std::exchange(isFading, false)) return;
  Pointer::SetEnabled(true);
  if (SceneManagement::IsSceneChanging()) return;  // which clears it, too
  auto fade = MainMenuFadeOut::Instance;
  if (auto image = fade->object->GetInChildren<ImageScaler>()) image->ScaleReverseIfVisible(0.5f, 0);
  fade->FadeClearIfVisible(Ease::InCubic);
}

// --- signing out. The device keeps all. What isn't in the file yet is still sent, and nobody waits for it.
void PlayerDataManager::ForgetLogin() {
  ++logins;
  session.reset();
  playerId.Delete();
  TellOfLogin();
}

// It has run out, or the player has taken it back in the phone's settings.
Routine PlayerDataManager::ForgetEndedLogins() {
  for (;;) {
    co_await Until([] {
      if (playerId.Get().empty() || IsLoggedIn()) return false;
      return loginOfPlayer.Get() == "apple" || ::FacebookLogin::Instance->IsInitialized();  // else it may still count
    });
    NakamaSessionProvider::EndSession();
    ForgetLogin();
  }
}

Task<> PlayerDataManager::FacebookLogOut() {
  if (!FacebookLoggedIn()) co_return;
  SaveFile().Forget();
  ::FacebookLogin::Instance->LogOut();
  NakamaSessionProvider::EndSession();
  ForgetLogin();
  co_await ChangeAccount();
  SavePlayerDataAll();
}

void PlayerDataManager::SignOutWithApple() {
  SaveFile().Forget();
  if (auto apple = AppleSignAuthorization::Instance) apple->SignOutWithApple();
  if (!FacebookLoggedIn()) ForgetLogin();
}

// --- deleting the account
void PlayerDataManager::DeleteAppleAccount() {
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.DeleteAccountTemplate, WindowOpenOrders::Front);  // the settings come back after it
}

Task<> PlayerDataManager::ConfirmDelete() {
  if (std::exchange(isDeleting, true)) co_return;
  auto& windows = *WindowManager::Instance;
  auto question = windows.DeleteAccountTemplate->Get<PopupEnums>();
  question->deactivateCloseButton = true;  // it's too late for a no
  Waiting waiting;
  waiting.Begin();
  while (isFileInUse) co_await NextFrame();
  bool isDeleted = false;
  try {
    auto account = session;
    if (!account) account = co_await Connect();
    co_await BackendService::Instance->ExecuteCloudScript(*account, "deletePlayer");
    if (AccountCopies::Owner.Get() == account->PlayerId) AccountCopies::Owner = "";
    isDeleted = true;
  } catch (const std::exception& error) {
    LogProblem("The account can't be deleted", error);
  }
  session.reset();
  if (isDeleted) SignOutWithApple();  // while nothing is sent
  isDeleting = question->deactivateCloseButton = false;
  if (!isDeleted) {
    inFile.clear();  // the answer may have been lost
    playerDataRequiresUpdate = 1;
    AnimatedTextProvider::Instance->DisplayLocalized("notDeleted");
    co_return;
  }
  windows.CloseWindow(windows.DeleteAccountTemplate);
  windows.OpenWindow(windows.DeleteCompleteTemplate, WindowOpenOrders::Front);
}
