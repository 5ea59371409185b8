// The part of the settings that signs the player in and out: what fits to who he is now.
#include "app/popups/SettingsCanvas.h"
#include "app/popups/SettingsPopup.h"
#include "online/names/PlayfabButtonListener.h"
#include "online/save/PlayerDataManager.h"
#include "platform/social/AppleLogin.h"

// Reads the login state afresh at every change and whenever the rows are enabled, so nothing has
// to be remembered here.
class AccountRows : public Component {
  void OnEnabled() override {
    PlayerDataManager::LoginChanged.Add(this, &AccountRows::Show);
    Show();
  }
  void Show() {
    bool isInFacebook = PlayerDataManager::FacebookLoggedIn();
    bool isInApple = PlayerDataManager::AppleLoggedIn();
    facebookLoginButton->SetLoginText(isInFacebook);
    // Who is in with Facebook alone sees only that button, and who is in with Apple only Apple's.
    // Who is in with neither sees Facebook's, and Apple's where it is supported.
    facebookLoginButton->object->SetActive(!isInApple);
    appleLoginButton->SetLoginText(isInApple);
    appleLoginButton->object->SetActive(isInApple || (!isInFacebook && AppleLogin::Instance->IsSupported()));
    appleDeleteButton->SetActive(isInApple);
    saveProgressHint->SetActive(!isInFacebook && !isInApple);
    // The rows look for both parents; one that isn't found is skipped.
    if (auto page = object->GetInParents<SettingsCanvas>()) page->ShowPlayer();
    if (auto popup = object->GetInParents<SettingsPopup>()) popup->ShowPlayer();
  }

 public:
  Ref<PlayfabButtonListener> facebookLoginButton, appleLoginButton;
  Ref<Object> appleDeleteButton, saveProgressHint;
};
DESCRIBE(AccountRows, facebookLoginButton, appleLoginButton, appleDeleteButton, saveProgressHint)
