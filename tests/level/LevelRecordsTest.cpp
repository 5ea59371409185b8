/*
 * Checks the records kept about level files: their revisions, which parts of an update have come,
 * which bundle they are from, and the highest level available. The records are plain values filled
 * by hand; only the last test needs a world and a Shelf.
 */
#include "Shelf.h"
#include "level/files/BundledLevelData.h"
#include "level/files/LevelRevisionInfo.h"
#include "level/files/LevelUpdateTracker.h"
#include "level/files/MaxAvailableLevelPlayerPrefs.h"

TEST(LevelRevisions, KeepTheirBundleWhenNoneIsGiven) {
  LevelRevisionInfoCollection revisions;
  for (int level : {3, 1, 2}) revisions.UpdateRevisionInfo({level, 1, "first", false});
  revisions.Sort();
  // An update without a bundle changes the revision to 5 and leaves "first" in place.
  revisions.UpdateRevisionInfo({2, 5, "", true});
  revisions.UpdateLevelRevision(3, 4);
  ASSERT_TRUE(revisions.Contains(2));
  EXPECT_EQ(revisions.GetRevisionInfoFor(2)->bundleId, "first");
  EXPECT_EQ(revisions.GetRevisionInfoFor(2)->revisionNumber, 5);
  EXPECT_EQ(revisions.GetRevisionInfoFor(3)->revisionNumber, 4);
  // The given level itself stays; only 3 goes.
  revisions.RemoveAfter(2);
  EXPECT_EQ(revisions.GetLatestLevel(), 2);
  EXPECT_FALSE(revisions.Contains(3));
}

TEST(LevelUpdateTracker, AddsUpWhatHasCome) {
  LevelUpdateTracker tracker;
  tracker.UpdateLevelUpdateStatus(4, {true, false});
  EXPECT_FALSE(tracker.Find(4)->IsDownloadComplete());
  // The parts are joined, so the false for the first part doesn't undo what came before.
  tracker.UpdateLevelUpdateStatus(4, {false, true});
  EXPECT_TRUE(tracker.Find(4)->IsDownloadComplete());
}

TEST(BundledLevels, AreTheSameWhereverTheyLie) {
  // The first field, the place, is left out of the comparison; the numbers decide.
  EXPECT_EQ((BundledLevelData{"here", 2, 11}), (BundledLevelData{"there", 2, 11}));
  EXPECT_NE((BundledLevelData{"here", 2, 11}), (BundledLevelData{"here", 3, 11}));
}

TEST(MaxAvailableLevel, IsTheLastOneOfItsKind) {
  TestWorld world;
  auto& shelf = Shelf::Use();
  shelf.files["Map0"] = "";
  for (int level = 1; level <= 8; ++level) shelf.files[Format("ScriptableLevel{0}", level)] = level > 5 ? "new" : "";
  EXPECT_EQ(MaxAvailableLevelPlayerPrefs::Any(), 0);
  // Levels 1 to 5 are here and 6 to 8 have still to be fetched, so the last local one is 5 and the
  // last of any kind 8.
  EXPECT_EQ(MaxAvailableLevelPlayerPrefs::UpdateMaxLevels(), (MaxAvailableLevels{5, 8}));
  MaxAvailableLevelPlayerPrefs::SetLocal(-3);
  // A stored value below 1 is raised to 1.
  EXPECT_EQ(MaxAvailableLevelPlayerPrefs::Local(), 1);
}
