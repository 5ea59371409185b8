// Asks the player's team for lives, and counts the time until he can ask again.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/Busy.h"
#include "engine/Interface.h"
#include "foundation/time/AbstractTimer.h"
#include "online/backend/NakamaInitializer.h"
#include "online/teams/NakamaFreePlayManager.h"
#include "online/teams/pages/SayOver.h"

// Shows a button in one of two styles, by whether the cooldown that the free play manager reports
// is running, and sends the request when it is pressed. UpdateButton derives what is visible from
// that cooldown and from isAsking. It runs on enabling, on FreePlayRequestsChanged, on the slow
// update and around a request, so no other state has to be kept in step.
struct FreePlayButtonStyle {
  Sprite btnSprite, keySprite;
};
DESCRIBE(FreePlayButtonStyle, btnSprite, keySprite)

class FreePlayRequestButton : public AbstractTimer {
 public:
  Task<> RequestFreePlayAsync() {
    // A second press while the first is unanswered ends here, so this button has at most one
    // request under way.
    if (isAsking) co_return;
    isAsking = true;
    UpdateButton();
    Busy busy(loading);
    auto answer = co_await Lives().RequestFreePlayAsync();
    // Cleared before UpdateButton, which reads it; the other way round the key would stay hidden
    // until the next slow update.
    isAsking = false;
    UpdateButton();
    if (answer == FreePlayRequestValidation::HasTooManyKeys) Say(tooManyKeysTextKey);
    if (answer == FreePlayRequestValidation::UnknownError) Say(genericErrorMsgKey);
  }

 private:
  static NakamaFreePlayManager& Lives() { return *NakamaInitializer::Instance->FreePlayManager; }
  TimeSpan RemainingTime() const override { return Lives().Cooldown(); }
  void OnEnabled() override {
    NakamaFreePlayManager::FreePlayRequestsChanged.Add(this, &FreePlayRequestButton::UpdateButton);
    UpdateButton();
  }
  void SlowLateUpdate() override { UpdateButton(); }

  void UpdateButton() {
    // Until the backend is initialized the button keeps the look it has; a later slow update
    // catches up.
    if (!NakamaInitializer::Instance->IsInitialized) return;
    bool isInCooldown = Lives().IsCooldownInProgress();
    auto& style = isInCooldown ? inCooldownStyle : canRequestStyle;
    Get<Picture>()->Sprite = style.btnSprite;
    keyImage->Sprite = style.keySprite;
    keyImage->object->SetActive(!isAsking);
    requestText->SetActive(!isInCooldown && !isAsking);
    textTimer->object->SetActive(isInCooldown);
    Get<Button>()->IsUsable = !isInCooldown && !isAsking;
    // Called by its qualified name, since a virtual call would reach the override above, which
    // calls UpdateButton again without end.
    AbstractTimer::SlowLateUpdate();
  }
  void Say(const TextKey& key) const { SayOver(object, key); }

  FreePlayButtonStyle canRequestStyle, inCooldownStyle;
  Ref<Picture> keyImage;
  Ref<Object> requestText;  // gives way to the time
  Ref<Object> loading;
  TextKey tooManyKeysTextKey, genericErrorMsgKey = "Connection Failed";
  bool isAsking = false;
};
DESCRIBE(FreePlayRequestButton, canRequestStyle, inCooldownStyle, keyImage, requestText, loading, tooManyKeysTextKey,
         genericErrorMsgKey, RequestFreePlayAsync)

static auto ask = Pressed(Buttons::Button_RequestFreePlay).Always([](Ref<Object> button) {
  button->Get<FreePlayRequestButton>()->RequestFreePlayAsync().Forget();
});
