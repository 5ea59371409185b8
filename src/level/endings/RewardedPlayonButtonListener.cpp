// The button that continues a lost level for a video: says how many moves it brings.
#include "app/buttons/ButtonListeners.h"
#include "engine/Text.h"
#include "level/endings/PlayOn.h"

class RewardedPlayonButtonListener : public ButtonListeners {
  void OnEnabled() override {
    ButtonListeners::OnEnabled();
    playOnText->Text = Format("+{0}", PlayOn::MovesForVideo());
  }

 public:
  Ref<Label> playOnText;
};
DESCRIBE(RewardedPlayonButtonListener, playOnText)
