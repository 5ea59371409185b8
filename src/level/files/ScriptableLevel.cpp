/*
 * Checks a level after reading and makes it ready for use. AfterReading first adds up what the
 * level holds and compares that with fixed limits, then checks the places of things. Only then
 * does it change anything: a level with a classic record gets its header and settings from that
 * record, another has its old ball names replaced. Each check throws, so a level that breaks a
 * limit is left as it was read.
 */
#include "level/files/ScriptableLevel.h"

#include "classic/BallTypeData.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "level/files/AllowPlace.h"
#include "level/files/ClassicSettings.h"

DESCRIBE(UnderCollectPlacementHelperSaveData, UnderCollectNameList, UnderCollectSubType,
         UnderCollectSizeOffsetMultiplier, AreaSize, Index)
DESCRIBE(MenuPlayBoosterSpawnRestrictedAreaSaveData, sizeX, sizeY)
DESCRIBE(ScriptableLevel, levelInfo, classicLevel, simplifiedTerrains, levelObjects, levelBalls, spawnPoints,
         DecorationSaveDatas, UnderCollectPlacementHelperSaveDatas, MenuPlayBoosterSpawnRestrictedAreaSaveDatas,
         AfterReading, CheckName)

// A damaged or made-up file must not stop the game for minutes, or eat its memory.
static void Allow(std::size_t most, const char* what, std::size_t count) {
  // The limit itself is still allowed: 200 pieces of ground pass, 201 throw.
  if (count > most) throw std::runtime_error(Format("{0} {1} are too many for a level", count, what));
}

// Checks each outline point and the ends of both its handles. Handles are relative to the point,
// so they are added before scaling, and the empty vector stands for the point itself. With
// position (10, 0), scale 2, point (2, 1) and handle (1, 0), the place checked is (16, 2).
static void AllowPlaces(const SimplifiedTerrainSaveData& terrain) {
  for (auto& point : terrain.PathData.Points)
    for (Vector2 handle : {Vector2(), point.PreviousHandle, point.NextHandle})
      AllowPlace(Vector2(terrain.Position) + (Vector2{point.x, point.y} + handle) * Vector2(terrain.Scale));
}
template <class Record> static void AllowPlaces(const std::vector<Record>& records) {
  for (auto& record : records) AllowPlace(record.Position);
}

// --- of the older kind
static bool DoAllColoursCount(std::string_view mainType) {
  return mainType == "Disco" || mainType == "ColorConvert" || mainType == "MissionUnderCollect";
}
// Appends one goal for each row. Kinds for which all colours count get an empty sub type; for
// others an empty or Blank one throws, which makes the whole level fail.
template <class Row> static void AddGoals(const std::vector<Row>& rows, MissionEntriesList& goals) {
  for (auto& row : rows) {
    auto [mainType, subType] = GetBallTypeData(row);
    if (DoAllColoursCount(mainType)) subType.clear();
    else if (subType.empty() || subType == NameOf(NormalBallType::Blank))
      throw std::runtime_error("a goal is of no kind that can be collected");
    goals.Entries.push_back({.MainType = mainType, .SubType = subType, .MaxAmount = row.amount});
  }
}
// Chests and bushes are empty without what a level file says of each one.
static void TakeEmptyOnesOut(SpawnList& list) {
  for (auto& entry : list) {
    auto isEmpty = [](auto& row) {
      return row.missionBallType == MissionBallType::Chest || row.missionBallType == MissionBallType::LineInBush;
    };
    // The warning comes once for each entry that lost rows, not once for each row.
    if (std::erase_if(entry.missionBallTypeList, isEmpty) > 0)
      Log::Warning("Chests and bushes don't fall in: nothing says what is in them");
  }
}
// Goes through every place where the record lists spawns: the normal and first lists, those of
// each field, and those that a swap brings in. A new list in the record needs a line here too.
static void TakeEmptyOnesOut(LevelJsonDataClass& record) {
  TakeEmptyOnesOut(record.normalBallSpawnInfo);
  TakeEmptyOnesOut(record.firstlBallSpawnInfo);
  for (auto& field : record.spawnInfosPerGameField)
    for (auto* list : {&field.firstSpawnInfo, &field.spawnInfo}) TakeEmptyOnesOut(*list);
  for (auto& swap : record.spawnCondition.spawnInfoList) TakeEmptyOnesOut(swap.spawnInfoList);
}

// Overwrites the header with the record's values. The level number and the spawn data aren't
// touched, so they stay as they were read.
static void TakeHeader(const LevelJsonDataClass& record, LevelInfo& info) {
  info.GameMode = GameLoopType::Classic;
  info.IsHardLevel = record.hardLevel;
  info.LevelSegment = record.levelSegment;
  info.RevisionNumber = record.revisionNumber;
  info.MoveLimit = record.moves;
  info.StarScore1 = record.star1, info.StarScore2 = record.star2, info.StarScore3 = record.star3;
  // Goals that the header already had would otherwise stay in front of those from the record.
  info.MissionEntries.Entries.clear();
  AddGoals(record.collectibleInfo.normalBallTypeList, info.MissionEntries);
  AddGoals(record.collectibleInfo.obstacleTypeList, info.MissionEntries);
  AddGoals(record.collectibleInfo.specialBallTypeList, info.MissionEntries);
  AddGoals(record.collectibleInfo.missionBallTypeList, info.MissionEntries);
}

void ScriptableLevel::AfterReading() {
  // Rows and balls of the classic record count together with the level's own, so the limits hold
  // for the sum.
  std::size_t points = 0, entries = classicLevel.CountRows(), balls = levelBalls.size() + classicLevel.CountBalls();
  for (auto& terrain : simplifiedTerrains) points += terrain.PathData.Points.size();
  for (auto& group : levelInfo.SpawnData.Datas) {
    entries += group.Entries.size();
    // Counts the balls that are still to come: a maximum of 30 with 12 current adds 18, and 5 with
    // 8 adds 0. The subtraction is done in 64 bits because extreme numbers would overflow an int.
    for (auto& entry : group.Entries)
      balls += std::size_t(std::max<std::int64_t>(std::int64_t(entry.MaxAmount) - entry.CurrentAmount, 0));
  }
  Allow(200, "pieces of ground", simplifiedTerrains.size());
  Allow(5000, "points of the ground", points);
  Allow(1000, "level objects", levelObjects.size());
  Allow(1000, "decorations", DecorationSaveDatas.size());
  Allow(100, "spawn points", spawnPoints.size());
  Allow(200, "spawn entries", entries);
  Allow(600, "balls", balls);  // five times the fullest level; a thousand nearly stop the game

  for (auto& terrain : simplifiedTerrains) AllowPlaces(terrain);
  for (auto& field : levelInfo.FieldPositions.IndexPositions) AllowPlace(field.FieldCenterPosition());
  AllowPlaces(levelObjects);
  AllowPlaces(levelBalls);
  AllowPlaces(spawnPoints);
  AllowPlaces(DecorationSaveDatas);

  if (classicLevel.IsGiven()) {
    // The rows taken out here were already counted above, so they still use up the limits.
    TakeEmptyOnesOut(classicLevel);
    TakeHeader(classicLevel, levelInfo);
    ApplySettings(classicLevel, levelObjects);
  } else {
    for (auto& ball : levelBalls) ball.UseNewNames();
  }
}
