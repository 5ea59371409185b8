// The button that a reached goal brings flies from there to where it can be pressed.
#include "engine/Interface.h"
#include "engine/Tween.h"
#include "level/goals/MissionsUIManager.h"
#include "level/minigames/MiniGameInGameDataHandler.h"

class MiniGameConceptInoutButton : public Component {
  void OnStart() override {
    static constexpr float duration = 0.75f;
    auto& looks = MiniGameInGameDataHandler::Instance->GetMiniGameConceptInGameReferences();
    auto button = looks.MiniGameConceptInoutButtonTemplate.Create(buttonPos->Position(), buttonPos);
    // Read before the button is moved to the goal, because the flight has to end here.
    Vector2 home = button->Get<Frame>()->Home();
    button->SetPosition(MissionsUIManager::Instance->GetMissionUIPosition(0));
    button->SetLocalScale({0, 0});
    // Moves within the parent, as home is a place in it. Both tweens start together and last 0.75
    // seconds, so that the button has its full size on arrival; OutBack swells a little beyond it
    // shortly before.
    Tween::MoveLocal(button, home, duration).Ease(Ease::InOutSine);
    Tween::Scale(button, {1, 1}, duration).Ease(Ease::OutBack);
  }

 public:
  Ref<Object> buttonPos;
};
DESCRIBE(MiniGameConceptInoutButton, buttonPos)
