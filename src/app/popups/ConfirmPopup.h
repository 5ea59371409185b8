// Asks before something that can't be undone. The kind of the question decides on its texts and on what the green
// button does.
#pragma once
#include "app/popups/PopupEnums.h"
#include "app/popups/Waiting.h"
#include "engine/Interface.h"
#include "foundation/text/ConfirmationLocalizationData.h"
#include "foundation/text/Localization.h"

class ConfirmPopup : public PopupEnums {
 public:
  void UpdatePopup(ConfirmationType type, std::string text);                 // whom or what it is about
  void UpdateTexts(TextKey titleKey, TextKey contentKey, std::string text);  // where the kind's own don't fit
  void UpdateTextParam(std::string text);                                    // another one within the content
  void ToggleButtons(bool areUsable);                                        // off while a server works on it
  Waiting waiting;                                                           // for that server

 private:
  Ref<Localization> title, content;
  Ref<Label> paramText;
  Ref<Button> confirmButton, denyButton;
};
