// Says before each mini game what is to be collected. The clock waits until the player has tapped.
#include "app/scenes/SceneManagement.h"
#include "engine/View.h"
#include "level/balls/BallInfo.h"
#include "level/core/TickBase.h"
#include "level/goals/MissionsManager.h"
#include "level/minigames/MiniGameInGameDataHandler.h"

// The popup belongs to this manager, while the step below starts the routine and waits for it. The
// flag tutorialInput is the only link between the routine and the tap.
class MiniGameTutorialManager : public SceneSingleton<MiniGameTutorialManager> {
 public:
  Routine CheckAndStartMiniGameTutorial(std::string textKey) {
    static constexpr float secondsToRead = 0.5f;  // the tap that brought the player here isn't meant for it
    tutorialText->Key = textKey;
    // Each goal writes to the same picture and label, so with several the last one would be seen.
    for (auto& goal : MissionsManager::Instance->MissionEntries->Entries) {  // there is one
      // A goal without ball info leaves the picture as it was.
      if (auto info = InfoOf(goal.MainType, goal.SubType)) goalImage->Sprite = info->MissionIcon;
      goalCount->Text = Format("{0}", goal.MaxAmount);
    }
    while (SceneManagement::IsSceneChanging()) co_await NextFrame();
    miniGamePopupTutorialBase->SetActive(true);
    co_await Seconds(secondsToRead);
    // Cleared only after the pause: a tap in the first half second, when the popup is already
    // visible, doesn't count.
    tutorialInput = false;
    co_await Until([this] { return tutorialInput; });
    miniGamePopupTutorialBase->SetActive(false);
  }
  // Has an effect only while the routine waits for it; a flag raised earlier is cleared before the
  // wait begins.
  void SetIsInputHappened() { tutorialInput = true; }

  Ref<Object> miniGamePopupTutorialBase;
  Ref<Label> tutorialText;
  Ref<Picture> goalImage;
  Ref<Label> goalCount;
  bool tutorialInput = false;
};
DESCRIBE(MiniGameTutorialManager, miniGamePopupTutorialBase, tutorialText, goalImage, goalCount, tutorialInput,
         SetIsInputHappened)

class TickShowMiniGameTutorial : public TickBase {
  Routine Tick() override {
    auto tutorial = MiniGameTutorialManager::Instance;
    auto& who = MiniGameInGameDataHandler::Instance->GetMiniGameConceptInGameReferences();
    // Waiting for the routine here keeps the step unfinished until the popup has been closed.
    co_await tutorial->Run(tutorial->CheckAndStartMiniGameTutorial(who.MiniGameConceptTutorialLocalizationKey));
  }
};
DESCRIBE(TickShowMiniGameTutorial)
