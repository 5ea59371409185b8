/*
 * Finds the picture of a goal, in a table by main type when it takes any sub type, otherwise in
 * the info of that one kind; an unknown type gives an empty Sprite.
 */
#include "level/goals/GoalIcons.h"

#include "level/balls/BallInfo.h"

static const Table<OrderedMap<std::string, Sprite>> ofAllSubTypes{"level/goals/types/OfAll.json"};

Sprite GoalIconOf(const std::string& mainType, const std::string& subType) {
  if (subType.empty()) {
    auto* icon = ofAllSubTypes->Find(mainType);
    return icon ? *icon : Sprite();
  }
  auto info = InfoOf(mainType, subType);
  return info ? info->MissionIcon : Sprite();
}
