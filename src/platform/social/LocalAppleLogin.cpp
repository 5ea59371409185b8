/*
 * Plays the sign-in for a single player, named by User. LogIn sets State to authorized and Revoke
 * sets it to revoked; StateOf reports it, but for any other id says NotFound.
 */
#include "platform/StandIn.h"
#include "platform/social/AppleLogin.h"

class LocalAppleLogin : public AppleLogin, public StandIn {
 public:
  LocalAppleLogin() : StandIn("apple") { Recall(this); }
  ~LocalAppleLogin() override { Remember(this); }

  bool IsSupported() const override { return IsThere; }
  Task<AppleCredential> LogIn() override {
    co_await Answer();
    if (Refuses) throw std::runtime_error("the player has cancelled it");
    State = AppleCredentialState::Authorized;
    Remember(this);
    AppleCredential credential;
    credential.UserId = User;
    // The count goes up with each login, so tokens differ: "token of ann, login 1", then "login
    // 2".
    credential.IdentityToken = Format("token of {0}, login {1}", User, ++Logins);
    co_return credential;
  }
  Task<AppleCredentialState> StateOf(std::string userId) override {
    co_await Answer();
    co_return userId == User ? State : AppleCredentialState::NotFound;
  }
  void Revoke() {
    // Set before the event is raised, so that a handler that asks StateOf finds the login already
    // revoked.
    State = AppleCredentialState::Revoked;
    Remember(this);
    AppleLogin::Revoked.Raise("in the settings");
  }

 private:
  bool IsThere = true;
  std::string User = "ann";
  int Logins = 0;
  AppleCredentialState State = AppleCredentialState::NotFound;
};
DESCRIBE(LocalAppleLogin, IsThere, User, Logins, State, Revoke)
