// Teams' emblems: the one that is chosen in a form, and the window with all of them.
#pragma once
#include "app/buttons/ButtonListeners.h"
#include "app/popups/PopupEnums.h"
#include "engine/Drawing.h"

class EmblemChoice : public Component {  // on the picture in a form
 public:
  int Index = 0;
  void Choose(int index);
};

class TeamAvatarSelectView : public PopupEnums {
 public:
  void OpenFor(Ref<EmblemChoice> asks);
  void Choose(int index);  // and closes

 private:
  void OnAwake() override;
  void OnShown() override;

  Ref<Object> imagesParent;
  Ref<Object> checkmark;  // on the one that is chosen
  Template emblemTemplate;
  Ref<EmblemChoice> choice;
};

class SelectAvatarButton : public ButtonListeners {
 public:
  int Index = 0;
  Ref<Picture> avatarImage;
};
