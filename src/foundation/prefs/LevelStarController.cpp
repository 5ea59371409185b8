/*
 * Keeps the stars by level in memory and writes the whole map to the store on each save. The
 * constructor loads it, SetLevelStars then fills gaps up to the last opened level, and
 * UpdateLevelStar changes one entry, saves and reports an improvement.
 */
#include "foundation/prefs/LevelStarController.h"

#include "engine/Storage.h"
#include "foundation/prefs/LevelStarsDictionary.h"
#include "foundation/prefs/PlayerPrefsParser.h"
#include "foundation/prefs/StaticPlayerPref.h"

DESCRIBE(LevelStarController, LevelStars, TryGetLevelStarValue, UpdateLevelStar, CanUpdateLevelStar)
DESCRIBE(LevelStarsDictionary, keyData, valueData, BeforeWriting, AfterReading)

static constexpr auto levelStarPrefKey = "LevelStars";

LevelStarController::LevelStarController() : LevelStars(PlayerPrefsParser::GetAllValues(levelStarPrefKey)) {}

void LevelStarController::SetLevelStars() {
  const int lastOpenedLevel = StaticPlayerPref::LastOpenedLevel();
  const bool isStored = Storage::Exists(levelStarPrefKey);
  const int count = int(LevelStars.Count());
  // With 12 levels opened and 10 entries, the filling goes on. Afterwards each level from 1 to 12
  // has an entry, so the next start ends here until more levels are opened.
  if (isStored && count >= lastOpenedLevel) return;

  for (int level = 1; level <= lastOpenedLevel; ++level)
    if (!LevelStars.Has(level)) LevelStars[level] = Storage::Get(Format("{0}_stars_", level), 0);
  SaveLevelStars();
  if (isStored)
    Log::Info(
        "LevelStarController | LevelStars count mismatch with lastOpenedLevel data (LevelStar Count: {0}). LevelData "
        "will be read from old system.New LevelStar Count: {1}",
        count, LevelStars.Count());
}

int LevelStarController::TryGetLevelStarValue(int level) const {
  auto* stars = LevelStars.Find(level);
  return stars ? *stars : 0;
}
int LevelStarController::CountAll() const {
  int all = 0;
  for (auto& [level, stars] : LevelStars) all += stars;
  return all;
}
bool LevelStarController::CanUpdateLevelStar(int level, int stars) const {
  auto* former = LevelStars.Find(level);
  // A level without an entry can be updated even with 0 stars, while an existing one needs more
  // than it has.
  return !former || *former < stars;
}
void LevelStarController::UpdateLevelStar(int level, int stars) {
  Log::Info("LevelStarController | level star updated for level: {0}, star: {1}", level, stars);
  // Read before the entry is overwritten, or no improvement would be noticed. The event comes
  // after saving, so listeners find the new stars in the store.
  const int former = TryGetLevelStarValue(level);
  LevelStars[level] = stars;
  SaveLevelStars();
  if (stars > former) StarsImproved.Raise();
}

void LevelStarController::SaveLevelStars() { PlayerPrefsParser::SaveValuesToPlayerPrefs(LevelStars, levelStarPrefKey); }
void LevelStarController::SaveLevelStars(const OrderedMap<int, int>& levelStars) {
  LevelStars = levelStars;
  SaveLevelStars();
}
