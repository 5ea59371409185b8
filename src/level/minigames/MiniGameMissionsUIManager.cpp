/*
 * Shows the goal of a mini game as a bar that glides after the count, and as a text of what is
 * collected instead of what is missing.
 */
#include "level/minigames/MiniGameMissionsUIManager.h"

#include "engine/Scenes.h"
#include "level/goals/MissionsManager.h"
#include "level/minigames/MiniGameInGameDataHandler.h"

DESCRIBE(MiniGameGoalObjectsReferencer, ProgressSliderImage, ConceptText, progressBarLerpSpeed)
DESCRIBE(MiniGameMissionsUIManager)

void MiniGameGoalObjectsReferencer::OnStart() {
  auto& who = MiniGameInGameDataHandler::Instance->GetMiniGameConceptInGameReferences();
  ConceptText->Key = who.MiniGameConceptIconLocalizationKey;
}

void MiniGameGoalObjectsReferencer::OnUpdate() {
  auto& goals = MissionsManager::Instance->MissionEntries->Entries;
  if (goals.empty()) return;
  auto& goal = goals.front();
  float& shown = ProgressSliderImage->FillAmount;
  // At a speed of 5 and a frame of 0.02 seconds the bar goes a tenth of the remaining way. The
  // limit of 1 keeps a long frame from overshooting.
  shown = Mix(shown, float(goal.CurrentAmount) / float(goal.MaxAmount),
              std::min(1.0f, Time::Delta() * progressBarLerpSpeed));
}

// With 5 of 20 missing it reads "15/20".
std::string MiniGameMissionsUIManager::CountText(int index, int missing) const {
  int all = MissionsManager::Instance->MissionEntries->Entries[index].MaxAmount;
  return Format("{0}/{1}", all - missing, all);
}
void MiniGameMissionsUIManager::ActivateTick(int index) {
  // Nothing is missing any more, so the text shows the full count.
  UpdateMissionUICountText(index, 0);
  if (auto* place = PlaceOf(index)) place->TickObj->SetActive(true);
}
Ref<GoalObjectsReferencer> MiniGameMissionsUIManager::FindGoalReferencer() const {
  return Scenes::Find<MiniGameGoalObjectsReferencer>();
}
