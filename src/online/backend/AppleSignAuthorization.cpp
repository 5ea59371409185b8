/*
 * Keeps an Apple login across starts in two stored secrets, of which the user id alone decides
 * whether the player counts as signed in. A login stores both and raises Authorized. At each start
 * a stored id is checked with the platform, which leads to the same event or to signing out; a
 * revocation signs out, too.
 */
#include "online/backend/AppleSignAuthorization.h"

#include "engine/Log.h"
#include "foundation/prefs/StoredSecret.h"
#include "platform/social/AppleLogin.h"

DESCRIBE(AppleSignAuthorization, SignInWithApple, SignOutWithApple, IsSignedIn)

static constexpr StoredSecret userId{"AppleUserId"}, identityToken{"AppleIdentityToken"};

bool AppleSignAuthorization::IsSignedIn() { return !userId.Get().empty(); }
std::string AppleSignAuthorization::IdentityToken() { return identityToken.Get(); }

void AppleSignAuthorization::OnStart() {
  if (!AppleLogin::Instance->IsSupported()) return;
  AppleLogin::Instance->Revoked.Add(this, [this](std::string why) {
    Log::Info("Received revoked callback {0}", why);
    SignOutWithApple();
  });
  if (IsSignedIn()) CheckCredential().Forget();
}

Task<> AppleSignAuthorization::CheckCredential() {
  // The answer belongs to this id. Without the comparison after the wait, a late one could sign
  // out a newer login.
  const auto asked = userId.Get();
  try {
    auto state = co_await AppleLogin::Instance->StateOf(asked);
    if (userId.Get() != asked) co_return;  // he has signed out or in meanwhile
    if (state == AppleCredentialState::Authorized) Authorized.Raise(IdentityToken());
    else if (state != AppleCredentialState::Transferred) SignOutWithApple();
  } catch (const std::exception& error) {
    // A failed question changes nothing: the player stays signed in, but Authorized isn't raised.
    Log::Warning("Error while trying to get credential state {0}", error.what());
  }
}

Task<bool> AppleSignAuthorization::SignInWithApple() {
  if (!AppleLogin::Instance->IsSupported()) co_return false;
  if (isLoggingIn) {
    Log::Warning("Login called while another login is in progress");
    co_return false;
  }
  isLoggingIn = true;
  try {
    auto credential = co_await AppleLogin::Instance->LogIn();
    userId.Set(credential.UserId);
    identityToken.Set(credential.IdentityToken);
  } catch (const std::exception& error) {
    Log::Warning("Sign in with Apple failed {0}", error.what());
    isLoggingIn = false;
    co_return false;
  }
  isLoggingIn = false;
  Authorized.Raise(IdentityToken());
  co_return true;
}

void AppleSignAuthorization::SignOutWithApple() {
  userId.Delete();
  identityToken.Delete();
}
