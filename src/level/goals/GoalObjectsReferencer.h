// The places for goals in a bar.
#pragma once
#include "engine/View.h"

struct MissionUIObj {
  Ref<::Object> Object;  // hidden while there is no goal for it
  Ref<Picture> Image;
  Ref<Label> Text;  // how many are missing
  Ref<::Object> TickObj;
};

class GoalObjectsReferencer : public Component {
 public:
  std::vector<MissionUIObj> MissionUIObjects;
  std::vector<MissionUIObj> LargeMissionUIObjects;  // in place of those, where a level's goals find room in them
};

class GoalObjectReferences : public Component {  // on one goal that only shows what will be asked for
 public:
  Ref<Picture> goalImage;
  Ref<Label> goalCount;
};
