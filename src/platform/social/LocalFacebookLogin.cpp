/*
 * Plays the login to the social network. LogIn and LogOut set one flag, on which IsLoggedIn and
 * AccessToken rest; the token is simply the name in User.
 */
#include "platform/StandIn.h"
#include "platform/social/FacebookLogin.h"

class LocalFacebookLogin : public FacebookLogin, public StandIn {
 public:
  LocalFacebookLogin() : StandIn("facebook") { Recall(this); }
  ~LocalFacebookLogin() override { Remember(this); }

  bool IsInitialized() const override { return isInitialized; }
  Task<> Initialize() override {
    co_await Seconds(Delay);
    isInitialized = true;
  }
  bool IsLoggedIn() const override { return HasLoggedIn; }
  std::string AccessToken() const override { return HasLoggedIn ? User : ""; }
  Task<> LogIn(std::vector<std::string>) override {
    co_await Seconds(Delay);
    // Ends without an exception, so callers have to ask IsLoggedIn how it went. A login from
    // before is kept.
    if (!Problem().empty() || Refuses) co_return;  // the player sees why, and is back in the game
    HasLoggedIn = true;
    Remember(this);
  }
  void LogOut() override {
    HasLoggedIn = false;
    Remember(this);
  }

 private:
  std::string User = "ann";  // who logs in; "ann+bob" names a friend, too
  // isInitialized isn't among the described members below and starts as false, so the game
  // initializes again in each run.
  bool HasLoggedIn = false, isInitialized = false;
};
DESCRIBE(LocalFacebookLogin, User, HasLoggedIn)
