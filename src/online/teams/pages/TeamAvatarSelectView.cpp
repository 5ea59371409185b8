/*
 * Lets the player pick a form's emblem in a popup that has one button for each stored avatar. The
 * button that opens it hands its EmblemChoice to OpenFor; a press on an avatar passes its index to
 * Choose, which writes it back to that EmblemChoice and closes the window.
 */
#include "online/teams/pages/TeamAvatarSelectView.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "online/teams/TeamAvatarStorage.h"

DESCRIBE(EmblemChoice, Index, Choose)
DESCRIBE(TeamAvatarSelectView, imagesParent, checkmark, emblemTemplate)
DESCRIBE(SelectAvatarButton, Index, avatarImage)

void EmblemChoice::Choose(int index) {
  Index = index;
  Get<Picture>()->Sprite = TeamAvatarStorage::Instance().Item(index);
}

static auto openEmblems = Pressed(Buttons::Button_OpenTeamAvatarSelect).Always([](Ref<Object> button) {
  WindowManager::Instance->selectTeamAvatarPopup->Get<TeamAvatarSelectView>()->OpenFor(button->Get<EmblemChoice>());
});
static auto choose = Pressed(Buttons::Button_SelectAvatar).Always([](Ref<Object> button) {
  button->GetInParents<TeamAvatarSelectView>()->Choose(button->Get<SelectAvatarButton>()->Index);
});

void TeamAvatarSelectView::OpenFor(Ref<EmblemChoice> asks) {
  // Set before the window opens, because OnShown reads it to place the checkmark.
  choice = asks;
  WindowManager::Instance->OpenWindow(object, WindowOpenOrders::TopPriority);
}

void TeamAvatarSelectView::OnAwake() {
  for (int i = 0; i < TeamAvatarStorage::Instance().Count(); ++i) {
    auto button = emblemTemplate.Create<SelectAvatarButton>({}, imagesParent);
    // The same index leads to the sprite in the storage and back from the press, so both must use
    // the storage's order.
    button->Index = i;
    button->avatarImage->Sprite = TeamAvatarStorage::Instance().Item(i);
  }
}

void TeamAvatarSelectView::OnShown() {
  if (!choice) return;
  auto chosen = TeamAvatarStorage::Instance().Item(choice->Index);
  // Found by its picture and not by its index: if two avatars shared a sprite, the later one would
  // get the checkmark.
  for (auto& button : imagesParent->GetAllInChildren<SelectAvatarButton>())
    if (button->avatarImage->Sprite == chosen) checkmark->SetParent(button->object, false);
}

void TeamAvatarSelectView::Choose(int index) {
  if (choice) choice->Choose(index);
  WindowManager::Instance->CloseWindow(object);
}
