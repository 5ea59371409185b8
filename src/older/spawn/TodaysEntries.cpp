/*
 * Translates the rows of an older spawn list into entries that today's spawn points understand,
 * one for each element. Both public functions choose the type and the number of balls and leave
 * the colours to EntryOf. The way of drawing is read from the first element and holds for the
 * whole list.
 */
#include "older/spawn/TodaysEntries.h"

#include "classic/BallTypeData.h"

static SpawnTypeEnum TodaysNameOf(NormalBallSpawnType type) {
  return type == NormalBallSpawnType::Random          ? SpawnTypeEnum::Random
         : type == NormalBallSpawnType::OrderedRandom ? SpawnTypeEnum::Ordered
                                                      : SpawnTypeEnum::Percentage;
}

static SpawnGroupDataEntry EntryOf(const AllObjectsSpawnInfo& rows, NormalBallSpawnType type, int most) {
  static constexpr int fine = 1000;  // so that a draw of 0 hardly favours the first
  SpawnGroupDataEntry entry;
  entry.MainType = "Normal";
  entry.ShouldCheckMission = false;
  entry.SpawnType = TodaysNameOf(type);
  entry.MaxAmount = most;
  entry.OrderedCounter = type == NormalBallSpawnType::OrderedRandom ? -1 : 0;  // the first colour comes first
  // Rows of unknown type are dropped, so an entry can end up without colours; SpawnerNormalBall
  // leaves such an entry out.
  for (auto& row : rows.normalBallTypeList)
    if (auto colour = GetBallTypeData(row); colour.IsKnown())
      entry.SubTypesWithSliders.push_back(
          {.MainType = "Normal", .SubType = colour.SubType, .Percentage = row.amount * fine, .IsIced = row.iced});
  return entry;
}

std::vector<SpawnGroupDataEntry> TodaysEntriesOf(const SpawnList& list) {
  std::vector<SpawnGroupDataEntry> entries;
  int count = int(list.size());
  for (int i = 0; i < count; ++i) {
    auto& rows = list[std::size_t(i)];
    auto type = list[0].NormalBallSpawnType;
    // Whole-number division loses a rest, which the last entry gets: 10 balls for three entries
    // become 3, 3 and 4. An empty list never gets here, so count isn't 0.
    int share = list[0].BallSpawnCount / count;
    int most = type == NormalBallSpawnType::PercentagesBall ? rows.AmountOfColours()
               : i < count - 1                              ? share
                                                            : list[0].BallSpawnCount - share * (count - 1);
    entries.push_back(EntryOf(rows, type, most));
  }
  return entries;
}

std::vector<SpawnGroupDataEntry> TodaysFirstEntriesOf(const SpawnList& list) {
  std::vector<SpawnGroupDataEntry> entries;
  for (auto& rows : list) {
    bool isRandom = list[0].firstBallSpawnType == FirstBallSpawnType::Random;
    auto type = isRandom ? NormalBallSpawnType::Random : NormalBallSpawnType::OrderedRandom;
    // Each element is counted as a list of its own, and one without coloured rows gets 0.
    entries.push_back(EntryOf(rows, type, rows.normalBallTypeList.empty() ? 0 : MostNormalBalls({rows})));
    entries.back().OrderedCounter = 0;  // the second colour comes first
  }
  return entries;
}
