/*
 * Fills the top bar's places with the goals' pictures and missing counts. Both updates write into
 * MissionUIDatas first and to the screen only if PlaceOf finds a place, so they can come before
 * the bar has been found. At the end of the first frame FindPlaces picks the set of places and
 * draws the kept data into it. From then on updates, ticks and bumps go straight to the place with
 * the goal's index.
 */
#include "level/goals/MissionsUIManager.h"

#include "engine/Scenes.h"
#include "foundation/common/TweenSequence.h"

DESCRIBE(MissionUIObj, Object, Image, Text, TickObj)
DESCRIBE(GoalObjectsReferencer, MissionUIObjects, LargeMissionUIObjects)
DESCRIBE(GoalObjectReferences, goalImage, goalCount)
DESCRIBE(MissionsUIManager, MissionUIObjects, ActivateTick, UpdateMissionUICountText, GetMissionUIPosition,
         CloseAllMissionUIObjects)

// Bars come with the scene, or are there since the last level.
Routine MissionsUIManager::FindPlaces() {
  co_await EndOfFrame();
  if (auto places = FindGoalReferencer()) {
    // The order matters: CloseAllMissionUIObjects works on MissionUIObjects, so each set is put
    // there in turn, and the normal one, being last, stays as the default. With two large places,
    // two goals move to the large set and three keep the normal one.
    for (auto* each : {&places->LargeMissionUIObjects, &places->MissionUIObjects}) {
      MissionUIObjects = *each;
      CloseAllMissionUIObjects();
    }
    int goals = int(std::ranges::count_if(MissionUIDatas, [](auto& data) { return bool(data.MissionSprite); }));
    if (goals > 0 && goals <= int(places->LargeMissionUIObjects.size()))
      MissionUIObjects = places->LargeMissionUIObjects;
  } else {
    Log::Error("Failed to find goal referencer: there is none");
  }
  LoadMissionUIImagesAfterFindReferencer();
}
Ref<GoalObjectsReferencer> MissionsUIManager::FindGoalReferencer() const {
  return Scenes::Find<GoalObjectsReferencer>();
}

void MissionsUIManager::CloseAllMissionUIObjects() {
  for (auto& place : MissionUIObjects) {
    place.Object->SetActive(false);
    place.TickObj->SetActive(false);
    place.Text->object->SetActive(true);
  }
}
void MissionsUIManager::LoadMissionUIImagesAfterFindReferencer() {
  for (int i = 0; i < mostGoals; ++i) {
    auto [sprite, count] = MissionUIDatas[i];
    // A goal without a picture or with nothing missing keeps its place hidden, as closing left it.
    if (!sprite || count <= 0) continue;
    UpdateMissionUIImage(i, sprite);
    UpdateMissionUICountText(i, count);
  }
}

const MissionUIObj* MissionsUIManager::PlaceOf(int index) const {
  return index >= 0 && index < int(MissionUIObjects.size()) ? &MissionUIObjects[index] : nullptr;
}

void MissionsUIManager::UpdateMissionUIImage(int index, Sprite sprite) {
  if (index < mostGoals) MissionUIDatas[index].MissionSprite = sprite;
  auto* place = PlaceOf(index);
  if (!place || !place->Image) return;
  place->Object->SetActive(true);
  place->Image->Sprite = sprite;
}
// The index is unused here; a derived class can word the count by goal.
std::string MissionsUIManager::CountText(int, int missing) const { return Format("{0}", missing); }
void MissionsUIManager::UpdateMissionUICountText(int index, int count) {
  if (index < mostGoals) MissionUIDatas[index].MissionCount = count;
  auto* place = PlaceOf(index);
  if (place && place->Text) place->Text->Text = CountText(index, count);
}
void MissionsUIManager::ActivateTick(int index) {
  auto* place = PlaceOf(index);
  if (!place) return;
  place->Text->object->SetActive(false);
  place->TickObj->SetActive(true);
}
void MissionsUIManager::Bump(int index) {
  auto* place = PlaceOf(index);
  if (auto movement = place ? place->Object->Get<TweenSequence>() : nullptr) movement->StartSequence(0);
}
Vector2 MissionsUIManager::GetMissionUIPosition(int index) const {
  auto* place = PlaceOf(index);
  return place && place->Text && place->Image ? place->Image->object->Position() : Vector2();
}
