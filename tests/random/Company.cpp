/*
 * Sends the steps by which the player meets others, and moves him to a new phone to see that his
 * progress follows him. Meet draws one of three acts, each of which reaches its tab through Open,
 * and then brings him back to the map. ChangePhone needs a signed-in player and a finished save
 * before it leaves the old device.
 */
#include "random/Company.h"

#include "engine/Log.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"

void Company::TryTap(const std::string& name) {
  // A button that isn't there is no failure, as the random state of the game decides what can be
  // tapped.
  if (player.CanTap(name)) player.Do(Format("tap \"{0}\"", name));
  player.Do("wait 1");
}

// Who comes there first is asked for his name.
void Company::Open(const std::string& tab) {
  player.Do("call WindowManager.CloseAllWindows");
  player.Do("wait 0.6");
  player.Do(Format("tap \"Bar_Main/{0}\"", tab));
  player.Do("wait 3");
  if (!RandomPlayer::Holds("object \"Popup_LeaderboardDisplayName\" active")) return;
  player.Do("tap \"Popup_LeaderboardDisplayName/Content/Name/Field\"");
  player.Do("write \"Month Player\"");
  player.Do("tap \"Okay/Button\"");
  player.Do("until no object \"Popup_LeaderboardDisplayName\" active within 10");
  player.Do("wait 1");
}

void Company::Meet() {
  static constexpr void (Company::*acts[])() = {&Company::SignIn, &Company::LookAtRankings, &Company::VisitTeam};
  (this->*acts[player.dice.Range(0, int(std::size(acts)))])();
  player.ComeToRest();
}

void Company::SignIn() {
  if (RandomPlayer::Holds("PlayerDataManager.FacebookLoggedIn == true")) return;
  Open("Settings");
  player.Do("tap \"Account/Buttons/Facebook\"");
  player.Do("until PlayerDataManager.FacebookLoggedIn == true within 20");
  player.Do("wait 5");
}

void Company::LookAtRankings() {
  Open("Leaderboard");
  for (auto board : {"Board/Teams", "Board/Players", "Localities/Ground/Region", "Board/Friends"}) TryTap(board);
}

void Company::VisitTeam() {
  Open("Team");
  if (!RandomPlayer::Holds("object \"Inside/Chat\" active")) {
    // One time in two he only tries to join, and then asks for no help on this visit.
    if (player.dice.Range(0, 2) == 0) return TryTap("JOIN");
    TryTap("Create head");
    player.Do("tap \"Team form/Name\"");
    player.Do(Format("write \"Month {0}\"", player.Lines()));
    TryTap("Found/Button");
  }
  for (auto help : {"Foot/Ask", "SEND"}) TryTap(help);
}

void Company::Save() {
  player.Do("call PlayerDataManager.SavePlayerDataAll");
  player.Do("until pref PlayerDataRequiresUpdate 0 within 90");  // the network may have come just now
  player.Do("until PlayerDataManager.isSaving == false within 30");
}

void Company::ChangePhone() {
  SignIn();
  player.ComeToRest();
  Save();
  // Read before the device changes, since afterwards the same prefs are those of the new phone.
  int level = StaticPlayerPref::LastOpenedLevel();
  int coins = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal);
  // Counts up first, so the first new phone is phone-2.
  player.Do(Format("device phone-{0}", ++phones));
  player.Do(oneAccount);
  player.Do("start");
  player.ComeToRest();
  SignIn();
  player.Do(Format("until pref lastOpenedLevel {0} within 20", level));
  player.ComeToRest();
  // At least as many as before: with 500 noted, 500 passes and 499 doesn't.
  player.Do(Format("expect pref coinTotal > {0}", coins - 1));
}
