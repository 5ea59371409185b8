// The first visit to the season pass: the list slides from the chest up to the first stage, then a light falls on the
// acorns, on the first gift until it is claimed, and on the paid side.
#include "engine/View.h"
#include "liveops/pass/BattlePassManager.h"
#include "liveops/pass/view/BattlePassPopup.h"
#include "liveops/pass/view/BattlePassStage.h"

class BattleBattlePassTutorialScreens : public Component {
 public:
  void SkipStep() {
    if (!IsAt(Claim)) EndStep();  // that one ends with the claim
  }

 private:
  enum Step { Slide = -1, Acorns, Claim, PaidSide, Over };
  static BattlePassManager& Pass() { return *BattlePassManager::Instance; }
  bool IsAt(Step step) const { return tutorialIndex == step; }

  void OnEnabled() override {
    ShowStep(false);
    BattlePassManager::OnDataChanged.Add(this, [this] {
      if (!lit || !IsAt(Claim)) return;
      if (Pass().IsStageClaimed(0, true)) EndStep();
      else Pass().SetBattlePassDataForTutorial();  // a new season has closed the stage
    });
    if (!Pass().IsTutorialShown()) Run(TutorialControls());
  }
  void OnDisabled() override { PutOut(); }

  Routine TutorialControls() {
    blocker->SetActive(true);
    co_await NextFrame();
    auto& window = *BattlePassPopup::Instance;
    co_await window.StageUpRoutine;
    bool isKnown = IsAt(Slide) && (Pass().IsStageClaimed(0, true) || Pass().IsStageClaimed(0, false));
    if (isKnown) {
      tutorialIndex = Over;
      GoOn();
      co_return;
    }
    bool isUnopened = IsAt(Slide) && Pass().LastOpenedStageLevel() == 0;
    Pass().SetBattlePassDataForTutorial();
    if (isUnopened) co_await window.SlideFromChest(0);
    if (IsAt(Slide)) tutorialIndex = Acorns;
    if (IsAt(Claim) && Pass().IsStageClaimed(0, true)) tutorialIndex = PaidSide;
    window.ShowTop();
    co_await EndOfFrame();
    GoOn();
  }

  void EndStep() {
    PutOut();
    ++tutorialIndex;
    if (IsAt(Claim)) BattlePassPopup::Instance->OpenInfoPopup();  // and goes on after it
    else if (IsAt(PaidSide)) Run(LetGiftRise());
    else GoOn();
  }
  Routine LetGiftRise() {  // also so that further taps on it skip nothing
    blocker->SetActive(true);
    co_await Seconds(1);
    GoOn();
  }
  void GoOn() {
    blocker->SetActive(false);
    if (tutorialIndex < Over) return Light();
    tutorialIndex = Slide;
    Pass().SetTutorialShown();
  }

  // --- the light
  void Light() {
    auto& first = *BattlePassPopup::Instance->Stages().at(0);
    lit = IsAt(Acorns) ? progressBar : first.Item(IsAt(Claim))->Get<Group>();
    lit->IsSorted = true;
    lit->Order = 2;
    lit->TakesTouches = IsAt(Claim);
    BattlePassPopup::Instance->HoldList(true);
    ShowStep(true);
    auto step = tutorialStages[std::size_t(tutorialIndex)];
    step->SetPosition(lit->object->Position());
  }
  void PutOut() {
    if (lit) lit->IsSorted = false, lit->Order = 0, lit->TakesTouches = true;
    if (lit) BattlePassPopup::Instance->HoldList(false);
    lit = {};
    ShowStep(false);
  }
  void ShowStep(bool isShown) {
    shade->SetActive(isShown);
    for (int i = 0; i < int(tutorialStages.size()); ++i)
      tutorialStages[std::size_t(i)]->SetActive(isShown && i == tutorialIndex);
  }

  std::vector<Ref<Object>> tutorialStages;  // what is said at each step
  Ref<Object> shade, blocker;
  Ref<Group> progressBar;
  Ref<Group> lit;
  int tutorialIndex = Slide;  // goes on there when the window comes back
};
DESCRIBE(BattleBattlePassTutorialScreens, tutorialStages, shade, blocker, progressBar, tutorialIndex, SkipStep)
