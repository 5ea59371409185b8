#include "Shelf.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/files/CustomUrlEvaluator.h"
#include "level/files/LevelDataStore.h"

struct LevelDownload : testing::Test {
  LevelDownload() {
    store = world.Load<LevelDataStore>(R"({
      "InternetConnectionListener": { "canConnect": true }, "FireEventAndRemoteManager": {}, "LevelDataStore": {}
    })");
    store->LevelDownloadComplete.Add(&*store, [this](RequestResult result) { results.push_back(result.IsSuccessful); });
  }
  TestWorld world;
  // Members are made in the order of their declaration and before the constructor's body, so the
  // shelf is in use by the time the store is loaded.
  Shelf& shelf = Shelf::Use();
  Ref<LevelDataStore> store;
  std::vector<bool> results;
};

TEST_F(LevelDownload, BringsTheNextLevelsWithTheirMaps) {
  StaticPlayerPref::SetLastOpenedLevel(195);
  std::vector<std::string> expected{"Map0"};
  // Twenty levels from the last opened one on. Each map stands before the first level that needs
  // it: Map0 serves up to 200, Map1 from 201.
  for (int level = 195; level <= 214; ++level) {
    if (level == 201) expected.push_back("Map1");
    expected.push_back(Format("ScriptableLevel{0}", level));
  }
  EXPECT_EQ(shelf.asked, expected) << "as soon as a level is won";

  store->DownloadBundlesAsync().Forget();
  world.Frames(3);
  EXPECT_EQ(store->ProgressState(), ProgressState::Updating);
  shelf.running->Completed = 0.5f;
  world.Frames(2);
  // Half of the download shows as 0.75, which fits a download that fills the second half of the
  // progress.
  EXPECT_EQ(store->CurrentProgress(), 0.75f);
  EXPECT_TRUE(results.empty());
  // Full progress isn't the end: the result comes only after Done has finished.
  shelf.running->Done.Finish();
  world.Frames(2);
  EXPECT_EQ(results, std::vector{true});
  EXPECT_EQ(store->CurrentProgress(), 1);
}

TEST_F(LevelDownload, EndsWhateverGoesWrong) {
  shelf.catalogError = "the catalogue is broken";
  store->DownloadBundlesAsync().Forget();
  world.Frames(3);
  EXPECT_EQ(results, std::vector{false});
  // A failed run counts as complete too, so whoever waits for it can go on, and a second run may
  // start.
  EXPECT_TRUE(store->IsBundleDownloadComplete());

  shelf.catalogError.clear();
  store->DownloadBundlesAsync().Forget();
  world.Frames(3);
  shelf.running->Done.Fail("the line was cut");
  world.Frames(2);
  EXPECT_EQ(results, (std::vector{false, false}));
}

TEST_F(LevelDownload, WaitsTenSecondsForNews) {
  world.Play(9);
  // Progress starts the wait anew: 9 + 9.8 seconds pass without a result, and 0.4 more make 10.2
  // seconds since the last piece came.
  shelf.running->Completed = 0.5f;
  world.Play(9.8f);
  EXPECT_TRUE(results.empty()) << "half of it has come";
  world.Play(0.4f);
  EXPECT_EQ(results, std::vector{false});
}

TEST(LevelContent, IsThereWhenItsMapIsToo) {
  TestWorld world;
  auto& shelf = Shelf::Use();
  using enum AssetAvailability;
  // The level itself stays as it is; only its map changes, and the answer follows the map from
  // missing over remote to local.
  shelf.files["ScriptableLevel1"] = "";
  EXPECT_EQ(LevelDataStore::GetLevelAvailability(1), NotAvailable);
  shelf.files["Map0"] = "still to come";
  EXPECT_EQ(LevelDataStore::GetLevelAvailability(1), RemotelyAvailable);
  shelf.files["Map0"] = "";
  EXPECT_EQ(LevelDataStore::GetLevelAvailability(1), LocallyAvailable);
  EXPECT_THROW(LevelDataStore::GetLevelAvailability(0), std::invalid_argument);
}

TEST(LevelContent, IsBroughtOnceByTheStandIn) {
  TestWorld world;
  auto& delivery = *ContentDelivery::Instance;
  EXPECT_GT(delivery.DownloadSize("ScriptableLevel1"), 0);
  EXPECT_THROW(delivery.Load("ScriptableLevel99999"), std::runtime_error);
  EXPECT_THROW(delivery.Load("../../settings"), std::runtime_error);

  auto download = delivery.Download({"ScriptableLevel1", "ScriptableLevel99999"});
  world.Play(1);
  EXPECT_TRUE(download->Done.IsDone());
  EXPECT_FALSE(download->Done.HasFailed()) << "levels that aren't made yet are left out";
  // What was downloaded has to outlast a restart, so nothing is left to bring.
  world.Restart();
  EXPECT_EQ(ContentDelivery::Instance->DownloadSize("ScriptableLevel1"), 0);
}

TEST(ContentLocation, DependsOnPlatformVersionAndPlayer) {
  TestWorld world;
  EXPECT_TRUE(CustomUrlEvaluator::GetUrl(false, "ios").ends_with("/ios/1.0.0"));
  EXPECT_TRUE(CustomUrlEvaluator::GetUrl(true, "android").ends_with("/android/1.0.0_test"));
  EXPECT_THROW(CustomUrlEvaluator::GetUrl(false, "toaster"), std::out_of_range);
  auto& evaluator = *CustomUrlEvaluator::Instance;
  // The prefix is replaced only where a path follows it. Alone it stays as it is, as does an
  // address of another kind.
  EXPECT_EQ(evaluator.TransformInternalId("CustomUrlEvaluator.RemotePath/a"), CustomUrlEvaluator::GetUrl() + "/a");
  for (auto* whole : {"CustomUrlEvaluator.RemotePath", "file://a"})
    EXPECT_EQ(evaluator.TransformInternalId(whole), whole);
}
