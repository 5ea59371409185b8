/*
 * Fills the goal places from the level's data each time the popup is shown, then copies them
 * beside the video offer if there is one. The copy reads what SetMissionSprites has put on the
 * screen, so that has to run first. Afterwards each frame watches the pointer for a tap that
 * closes the popup.
 */
#include "level/hud/Bar_PrePlay_Popup.h"

#include "ads/AdsManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/popups/WindowManager.h"
#include "engine/Input.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/LevelInitializer.h"
#include "level/goals/GoalIcons.h"
#include "level/hud/TopBarAnimationManager.h"

DESCRIBE(Bar_PrePlay_Popup, goalObjects, goalObjects_AB, rewardedMissionGroup, rewardedButtonBlue, rewardedButtonGreen,
         Powerups, SetMissionSprites, Rewarded_PrePlay_Bar, RewardedButtonTypeCheck)

static constexpr int winsBeforeOffer = 3;

static void Hide(const std::vector<Ref<GoalObjectReferences>>& goals) {
  for (auto& goal : goals) goal->object->SetActive(false);
}
static void Show(GoalObjectReferences& goal, Sprite icon, std::string count) {
  goal.goalImage->Sprite = icon;
  goal.goalCount->Text = std::move(count);
  goal.object->SetActive(true);
}

void Bar_PrePlay_Popup::OnShown() {
  isTouched = false;
  SetMissionSprites();
  Rewarded_PrePlay_Bar();
  if (auto lamb = TopBarAnimationManager::Instance; lamb && lamb->IsLive()) lamb->TopBarAnimations();
}

// Nothing dims the field, so no shade takes the tap.
void Bar_PrePlay_Popup::OnUpdate() {
  // A release counts only after a press seen since the popup came, so letting go of an earlier
  // press doesn't close it.
  isTouched |= Pointer::WasPressed();
  if (isTouched && Pointer::WasReleased() && !Pointer::IsOverInterface())
    WindowManager::Instance->CloseWindow(object, 0, false, WindowEnd::TapBeside);
}

void Bar_PrePlay_Popup::SetMissionSprites() {
  Hide(goalObjects);
  auto level = LevelInitializer::Instance;
  if (!level || !level->levelInfo) return;
  auto& goals = level->levelInfo->MissionEntries.Entries;
  // Goal and place share an index, so a goal without an icon leaves its place hidden and the next
  // ones don't move up.
  for (std::size_t i = 0; i < goals.size() && i < goalObjects.size(); ++i) {
    if (auto icon = GoalIconOf(goals[i].MainType, goals[i].SubType))
      Show(*goalObjects[i], icon, Format("{0}", goals[i].MaxAmount));
    else
      Log::Error("Can't load given MissionEntries SO! Won't load mission Image... Faulty Type : {0}-{1}",
                 goals[i].MainType, goals[i].SubType);
  }
}

void Bar_PrePlay_Popup::Rewarded_PrePlay_Bar() {
  if (!rewardedMissionGroup) return;
  bool isOffered = StaticPlayerPref::LastOpenedLevel() >= winsBeforeOffer && AdsManager::IsRewardedVideoReady();
  rewardedMissionGroup->SetActive(isOffered);
  if (!isOffered) return;
  for (auto& part : rewardedMissionGroup->Children()) part->SetActive(true);
  // Comes after the loop, which turns on every child: this call hides both buttons first, so just
  // one of them stays.
  RewardedButtonTypeCheck()->SetActive(true);
  Hide(goalObjects_AB);
  for (std::size_t i = 0; i < goalObjects_AB.size() && i < goalObjects.size(); ++i)
    if (goalObjects[i]->object->IsActive())
      Show(*goalObjects_AB[i], goalObjects[i]->goalImage->Sprite, goalObjects[i]->goalCount->Text);
  for (auto& powerup : Powerups) powerup->SetActive(true);
}

Ref<Object> Bar_PrePlay_Popup::RewardedButtonTypeCheck() {
  rewardedButtonBlue->SetActive(false);
  rewardedButtonGreen->SetActive(false);
  // Green needs both a segment above 0 and a button value of 0; segment 0 gets blue whatever the
  // button value.
  bool isGreen = LevelAnalytics::CurrentSegmentID.Ask() > 0 && LevelAnalytics::GamePlayFirstWindowButton.Ask() == 0;
  return isGreen ? rewardedButtonGreen : rewardedButtonBlue;
}
