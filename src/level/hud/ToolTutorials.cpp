// How the player learns to use a tool: a hand points at it whenever the level is calm, until it has been used.
#include "app/popups/WindowManager.h"
#include "level/core/GameStateManager.h"
#include "level/hud/TutorialManager.h"
#include "level/tools/BoosterManager.h"

static constexpr float untilHand = 3;  // seconds, for a first look at the level

static bool CanPoint() {
  auto windows = WindowManager::Instance;
  return BoosterManager::Instance->CanBeChosen() && !(windows && windows->GetNextWindow());
}

Routine TutorialManager::TeachTool(ToolLesson lesson) {
  Boosters tool = ToolBeingTaught = lesson.Tool;
  auto tools = BoosterManager::Instance;
  co_await Seconds(untilHand);
  while (!GameStateManager::IsWon() && !tools->IsUsing(tool)) {
    if (CanPoint()) PointAt(lesson);
    else StopPointing();
    co_await NextFrame();
  }
  StopPointing();
  while (tools->IsUsing(tool)) co_await NextFrame();
  ToolBeingTaught = Boosters::None;
}

void TutorialManager::PointAt(ToolLesson lesson) {
  constexpr float darkest = 0.65f, seconds = 0.33f;
  if (!lifted) {
    lifted = BoosterManager::Instance->ButtonOf(lesson.Tool);
    lifted->SetLifted(true);
    TutorialHand->SetActive(true);
    HighlightBackground->object->SetActive(true);
    HighlightBackground->Color = Black.Faded(0);
  }
  TutorialHand->SetPosition(lifted->object->Position());  // the window may have another size
  ActivateTextPopupWithDescriptionIndex(lesson.Text, 0, true);
  auto& dark = HighlightBackground->Color.a;
  dark = std::min(darkest, dark + darkest * Time::Delta() / seconds);
}

Ref<Object> TutorialManager::Pointed() const { return lifted ? lifted->object : nullptr; }

void TutorialManager::StopPointing() {
  if (!lifted) return;
  DeactivateTextPopup();
  MakeAllLayersNormal();
}
