/*
 * Keeps two stored texts of pairs, level to moves, one for the moves left and one for the moves in
 * total. Saving reads a whole text, replaces the pair of one level and writes the text back; the
 * getters parse it anew at each call. The handler of MovesSaved fills the records of the map's
 * levels, not those of the champions league.
 */
#include "analytics/RemainingMoves.h"

#include "analytics/LevelAnalytics.h"
#include "engine/Log.h"
#include "foundation/prefs/Pairs.h"

static void Save(const Stored<std::string>& all, int level, int moves) {
  auto pairs = Pairs::Read(all.Get());
  // A level that was saved before is overwritten, so the latest result counts and not the best.
  pairs[std::to_string(level)] = moves;
  all = Pairs::Write(pairs);
}
void MoveRecords::SaveRemainingAndTotalMovesForALevel(int level, int remainingMoves, int totalMoves) const {
  Log::Info("Segmentation System: you finished level: {0} , and remaining moves are: {1} , and total moves are: {2}",
            level, remainingMoves, totalMoves);
  Save(remaining, level, remainingMoves);
  Save(total, level, totalMoves);
}
static auto save = LevelAnalytics::MovesSaved.Always([](int level, int remainingMoves, int allMoves) {
  RemainingMoves.SaveRemainingAndTotalMovesForALevel(level, remainingMoves, allMoves);
});

int MoveRecords::GetRemainingMovesForALevel(int level) const {
  auto pairs = Pairs::Read(remaining.Get());
  auto* moves = pairs.Find(std::to_string(level));
  // 0 is also what a level won with its last move gives; IsRemainingAndTotalMovesAreStored tells
  // the two apart.
  return moves ? *moves : 0;
}

int MoveRecords::GetTotalMovesForRangeOfLevels(int first, int last) const {
  auto pairs = Pairs::Read(total.Get());
  int sum = 0;
  // Levels without a record are skipped: with 20 stored for level 3 and 25 for level 5, the range
  // 3 to 5 gives 45. Ask IsRemainingAndTotalMovesAreStored first if the sum has to be complete.
  for (int level = first; level <= last; ++level)
    if (auto* moves = pairs.Find(std::to_string(level))) sum += *moves;
  return sum;
}

bool MoveRecords::IsRemainingAndTotalMovesAreStored(int first, int last) const {
  if (!remaining.Exists() || !total.Exists()) return false;
  auto remainingMoves = Pairs::Read(remaining.Get()), totalMoves = Pairs::Read(total.Get());
  for (int level = first; level <= last; ++level)
    if (auto name = std::to_string(level); !remainingMoves.Has(name) || !totalMoves.Has(name)) return false;
  return true;
}
