// Keeps the player's progress safe outside the device: as a file that follows who signs in to his other devices, and on
// the game server, where others see how far he is. No level waits for it.
//
// What the device has is stored first. playerDataRequiresUpdate stays 1 until the file (of who is signed in), the
// server's copy and the score (of who has a name) have all of it. Until then it is tried again, in this run and after
// the next start.
//
// The file is never written unread (PlayerFile). It is read at each start and login, and when the player comes back
// from another app. What his other devices have added comes to this one in one frame; if he has come further there, the
// map opens anew. When he leaves the game, what has changed since is sent.
#pragma once
#include "engine/Component.h"
#include "online/save/PlayerDataClass.h"
#include "platform/backend/BackendService.h"

class PlayerDataManager : public LastingSingleton<PlayerDataManager> {
 public:
  // --- saving
  void SavePlayerDataAll();  // during another save: after it, once
  static PlayerDataClass PreparePlayerData() { return PlayerDataClass::LoadFromPrefs(); }
  static int GetLevelStarsAndTotalStars() { return PreparePlayerData().TotalStars(); }

  // --- whether the player is signed in, for settings and hints
  static bool FacebookLoggedIn();
  static bool AppleLoggedIn();
  static bool IsLoggedIn() { return FacebookLoggedIn() || AppleLoggedIn(); }
  static inline Event<> LoginChanged;

  // --- what the buttons do: Button_Facebook, Button_Apple_Login, Button_Apple_Delete and Button_Confirm_Delete, which
  // LoginButtons.cpp binds. Whatever is pressed twice does nothing the second time. The player signs in one way only.
  Task<> FacebookLogin();
  Task<> FacebookLogOut();
  Task<> SignInWithApple();
  void SignOutWithApple();
  void DeleteAppleAccount();  // asks first
  Task<> ConfirmDelete();     // signs out and says so, once the account is deleted

  // --- for testers
  static void PrintPlayerData();
  static void WritePlayerData();         // to playerdata.json
  static void PrintWhetherTextIsKept();  // when it is read and written again; and its length

 private:
  void OnAwake() override;
  void OnStart() override;
  void OnPause(bool isPaused) override;
  Task<> ResumeFacebook();
  Routine SaveWhatIsOwed();
  Task<bool> WaitForNakama();  // whether the game server is there

  Task<> SaveWhatIsDue();
  Task<> SaveFile(bool mayBeNewer = false);  // than when it was last read: then it is read, whatever has changed here
  bool IsFileSafe() const;                   // it has all that this device has, or nobody is signed in
  Task<bool> SaveOnServer();
  Task<> UpdateTeamScore();

  Task<BackendSession> Connect();  // to the backend service; fails without a login
  Task<> OnLogin();
  Task<> ChangeAccount();  // on the game server, to who is signed in now
  void ForgetLogin();
  Routine ForgetEndedLogins();
  void TellOfLogin();

  Routine FadeToBlack();
  Routine EndLongFade();
  void ScreenFadeOut();
  Running fadeEnd;

  std::optional<BackendSession> session;  // none: the service hasn't answered yet, or nobody is signed in
  std::string inFile;                     // whose file it is, and all that it has; "": it has to be read
  int logins = 0;                         // that have begun or ended: an answer to an earlier one counts no more
  bool isAsking = false, isFileInUse = false, isDeleting = false;
  bool isSaving = false, isSaveDue = false;
  double leftAt = 0;  // by the device's uptime
  Running owing;      // SaveWhatIsOwed
  bool isFading = false;
};
