// What the account's buttons do, in the settings and in the windows that delete it.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/Waiting.h"
#include "foundation/text/AnimatedText.h"
#include "online/save/PlayerDataManager.h"
#include "platform/connectivity/Connectivity.h"

// A function and not a stored reference, so Instance is read at the tap and not while the statics
// of this file are being set up.
static PlayerDataManager& Account() { return *PlayerDataManager::Instance; }

// Without a network the tap does nothing. Otherwise the login state at that moment decides between
// signing out and signing in.
static auto facebook = Pressed(Buttons::Button_Facebook).Always([](Ref<Object>) {
  if (!Connectivity::Instance->IsReachable()) return;
  if (Account().FacebookLoggedIn()) Account().FacebookLogOut().Forget();
  else Account().FacebookLogin().Forget();
});
static auto apple = Pressed(Buttons::Button_Apple_Login).Always([](Ref<Object>) {
  if (Account().AppleLoggedIn()) Account().SignOutWithApple();
  else Account().SignInWithApple().Forget();
});

// --- deleting it
static auto askForDeletion =
    Pressed(Buttons::Button_Apple_Delete).Always([](Ref<Object>) { Account().DeleteAppleAccount(); });

// The coroutine owns `waiting`, so it lasts until the answer has come. Only a failure is told
// here.
static Task<> Delete() {
  Waiting waiting;
  waiting.Begin();
  bool isDeleted = co_await Account().ConfirmDelete();
  if (!isDeleted) AnimatedTextProvider::Instance->DisplayLocalized("notDeleted");
}
static auto deleteAccount = Pressed(Buttons::Button_Confirm_Delete).Always([](Ref<Object>) { Delete().Forget(); });
