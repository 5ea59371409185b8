/*
 * Draws one request for lives as a row and sends a life to its owner. SetData fills the row from a
 * request and from what the manager says is being sent, so SendHelpAsync changes no picture itself
 * but has the chat rebuild its rows before and after a sending. Since this component may show
 * somebody else by then, it goes on with a copy of the request and looks the row up by its owner.
 */
#include "online/teams/pages/FreePlayRequestUi.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/goods/Goods.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaFreePlayManager.h"
#include "online/teams/pages/SayOver.h"
#include "online/teams/pages/TeamChatUi.h"

DESCRIBE(FreePlayRequestUiStyle, sprite, outline)
DESCRIBE(FreePlayRequestUi, background, otherSprite, ownSprite, ownerDisplayNameText, keyText, bar, otherWidth,
         ownWidth, progressBar, helpButton, helpButtonImage, helpButtonText, busySpinner, canHelpUiStyle,
         alreadyHelpedUiStyle)

static auto help = Pressed(Buttons::Button_HelpFreePlayRequest).Always([](Ref<Object> button) {
  button->GetInParents<FreePlayRequestUi>()->SendHelpAsync().Forget();
});

void FreePlayRequestUi::SetData(FreePlayRequest shown) {
  // Compared before Request is overwritten: the owner decides whether the bar may glide from its
  // present fill or has to jump.
  bool isSame = shown.ownerId == Request.ownerId;
  Request = std::move(shown);
  auto ownId = NakamaSessionProvider::UserId();
  bool isOwn = Request.ownerId == ownId;
  background->Sprite = isOwn ? ownSprite : otherSprite;
  // The substitute is stored in Request itself, so the messages that WhyNot makes from a copy of
  // it have a name too.
  if (Request.ownerDisplayName.empty()) Request.ownerDisplayName = Texts::Get("aPlayer");
  ownerDisplayNameText->Text = Request.ownerDisplayName;
  keyText->Text = Format("{0}/{1}", Request.HelperCount(), FreePlayRequest::RequestAmount);
  bar->Size.x = isOwn ? ownWidth : otherWidth;
  ShowProgress(isSame);

  bool isSending = NakamaInitializer::Instance->FreePlayManager->IsSendingTo(Request.ownerId);
  busySpinner->SetActive(isSending);
  helpButton->object->SetActive(!isOwn && !isSending);
  // This changes the look only. The button stays active, so a player who has helped already can
  // press it and is told so.
  auto& style = Request.IsFull() || Request.HasHelped(ownId) ? alreadyHelpedUiStyle : canHelpUiStyle;
  helpButtonImage->Sprite = style.sprite;
  helpButtonText->Outline = style.outline;
}

// One more life fills the bar slowly, another request at once.
void FreePlayRequestUi::ShowProgress(bool isSame) {
  // A tween still running for earlier data would go on writing its own values over the new fill.
  filling.Stop();
  float to = Request.Progress();
  // For the same owner a step from 0.4 to 0.6 takes half a second; a row reused for another owner,
  // or a request without progress, is set at once.
  if (!isSame || to == 0) progressBar->FillAmount = to;
  else
    filling =
        Tween::Value(object, progressBar->FillAmount, to, 0.5f, [this](float part) { progressBar->FillAmount = part; });
}

// Others may have been faster, or the player himself on another device.
static std::string WhyNot(FreePlaySendResult result, const FreePlayRequest& request) {
  if (result == FreePlaySendResult::Failed) return Texts::Get("Connection Failed");
  if (result == FreePlaySendResult::Delayed) return Format(Texts::Get("lifeIsOnItsWay"), request.ownerDisplayName);
  // After a refused sending SendHelpAsync has fetched the requests again, so the reason is judged
  // by the newer list and not by the copy.
  auto& now = NakamaInitializer::Instance->FreePlayManager->RequestsInTeam();
  auto same = std::ranges::find(now, request.ownerId, &FreePlayRequest::ownerId);
  // A request that is gone, or full without this player's help, had enough. Otherwise the refusal
  // is put down to a life he has sent before.
  bool hasEnough = same == now.end() || (same->IsFull() && !same->HasHelped(NakamaSessionProvider::UserId()));
  return hasEnough ? Format(Texts::Get("lifeRequestIsFull"), request.ownerDisplayName)
                   : Texts::Get("You already sent a life");
}

Task<> FreePlayRequestUi::SendHelpAsync() {
  auto request = Request;  // the row may show another one by the time of the answer
  auto chat = object->GetInParents<TeamChatUi>();
  auto& lives = *NakamaInitializer::Instance->FreePlayManager;
  // Stays like this if the player has helped already: nothing is sent then, and WhyNot finds the
  // words.
  auto result = FreePlaySendResult::Refused;
  if (!request.HasHelped(NakamaSessionProvider::UserId())) {
    auto sending = lives.SendFreePlayAsync(request);
    chat->UpdateChatRows();
    result = co_await sending;
    if (result == FreePlaySendResult::Refused) co_await lives.GetTeamFreePlayRequestsAsync();
    chat->UpdateChatRows();
  }
  auto row = chat->RowOf(request.ownerId);
  // Coins and messages both start from the help button. If the request is not in sight any more,
  // the chat as a whole takes its place.
  auto place = row ? row->GetInChildren<FreePlayRequestUi>()->helpButton->object : chat->object;
  if (result == FreePlaySendResult::Sent) {
    Goods::Give(NakamaFreePlayManager::CoinsOwedFor, {&InOutRules::campaignInOutRule, place});
    co_return;
  }
  if (!NakamaFreePlayManager::IsInTeam(request.teamId)) co_return;  // removed meanwhile: the page shows other teams
  SayTextOver(place, WhyNot(result, request));
}
