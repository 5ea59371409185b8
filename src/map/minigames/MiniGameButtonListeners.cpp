// The buttons of a mini game and its windows.
#include "app/buttons/ButtonListenerManager.h"
#include "engine/Interface.h"
#include "level/minigames/MiniGameCharacterAnimationAbstractBase.h"
#include "map/minigames/MiniGameExit.h"
#include "map/minigames/MiniGamePopupManager.h"

enum class MiniGameButtons {
  MiniGame_Close_Button,
  MiniGame_Exit_Button,
  MiniGame_ReturnMap_QuitButton,
  MiniGame_ReturnMap_WinButton,
  MiniGame_Concept_Button,  // what the player does for the character that was saved
};

// One component serves all these buttons: the value set on the object decides in Act what a click
// does.
class MiniGameButtonListeners : public Component {
  void OnAwake() override {
    Get<Button>()->Clicked.Add(this, [this] {
      Act();
      ButtonListenerManager::PlayButtonSound();
    });
  }

  void Act() const {
    auto& popups = *MiniGamePopupManager::Instance;
    switch (buttonEnums) {
      case MiniGameButtons::MiniGame_Close_Button:
        // Takes back the question about leaving and lets a paused game go on. It does nothing
        // while that question is not open.
        return popups.MiniGameCloseButton();
      case MiniGameButtons::MiniGame_Exit_Button:
        return popups.ExitMiniGame();
      case MiniGameButtons::MiniGame_ReturnMap_QuitButton:
        // The text is the status that analytics gets. The game counts as passed over, so that the
        // level after it can be played.
        return MiniGameExit::GiveUp("Fail_Quit");
      case MiniGameButtons::MiniGame_ReturnMap_WinButton:
        return MiniGameExit::ReturnAfterWin();
      case MiniGameButtons::MiniGame_Concept_Button:
        // A missing character is no obstacle: the bars are hidden and the top window closes all
        // the same.
        if (auto character = MiniGameCharacterAnimationAbstractBase::Instance) character->SetActiveCharacterGO();
        popups.bars->SetActive(false);
        // If this is a window of the win, its leaving the stack is what the routine behind it
        // waits for.
        return popups.ClosePopup();
    }
  }

 public:
  // A button on which nothing was set acts as the close button.
  MiniGameButtons buttonEnums = MiniGameButtons::MiniGame_Close_Button;
};
DESCRIBE(MiniGameButtonListeners, buttonEnums)
