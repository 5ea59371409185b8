// Asks before the player leaves a level that is being played, and says what that costs.
#include "app/popups/PopupEnums.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Text.h"
#include "level/endings/LostItems.h"

class QuitLevelPopup : public PopupEnums {
  void OnShown() override {
    levelText->Text = SceneManagement::PlayedLevelText();
    lostObject = LostItems::Show(LoseObjectsImage, false);
    for (auto& part : LoseObjectsButton) part->SetActive(lostObject);
    nothingLoseButton->SetActive(!lostObject);
  }

 public:
  Ref<Label> levelText;
  std::vector<Ref<Object>> LoseObjectsImage;   // as in LostItems
  std::vector<Ref<Object>> LoseObjectsButton;  // there when something would be lost
  Ref<Object> nothingLoseButton;               // and when not
  bool lostObject = false;
};
DESCRIBE(QuitLevelPopup, levelText, LoseObjectsImage, LoseObjectsButton, nothingLoseButton, lostObject)
