// Shows the level's goals in their places of the top bar. What comes before the places are there is kept for them.
// Goals without a place are played all the same.
#pragma once
#include "level/goals/GoalObjectsReferencer.h"

class MissionsUIManager : public SceneSingleton<MissionsUIManager> {
 public:
  void UpdateMissionUIImage(int index, Sprite sprite);
  void UpdateMissionUICountText(int index, int count);
  virtual void ActivateTick(int index);           // in place of the number
  void Bump(int index);                           // something has arrived
  Vector2 GetMissionUIPosition(int index) const;  // in the interface; without a place its middle
  void CloseAllMissionUIObjects();

 protected:
  virtual Ref<GoalObjectsReferencer> FindGoalReferencer() const;
  virtual std::string CountText(int index, int missing) const;
  const MissionUIObj* PlaceOf(int index) const;  // none for a goal too many

 private:
  struct MissionUIData {
    Sprite MissionSprite;
    int MissionCount = 0;
  };
  void OnStart() override { Run(FindPlaces()); }
  Routine FindPlaces();
  void LoadMissionUIImagesAfterFindReferencer();

  static constexpr int mostGoals = 3;
  std::array<MissionUIData, mostGoals> MissionUIDatas;
  std::vector<MissionUIObj> MissionUIObjects;
};
