/*
 * Runs the fetching of remote values and files against local replacements for network,
 * configuration and file server. A test sets up what the server offers or how it fails, starts the
 * manager, lets frames pass and then looks at the economy, the stored versions and the fetch
 * status. Restarting the world keeps files and storage, which is how the tests tell a fresh
 * download from a stored copy. The rule behind most of them is that a file which can't be fetched,
 * read or stored leaves the last good values and their version in place.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/world/World.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "foundation/remote/RemoteDownloads.h"
#include "foundation/remote/RemoteResource.h"

using Manager = FireEventAndRemoteManager;
using Store = RemoteResourceStore;

struct Remote : testing::Test {
  TestWorld world;
  std::string heard;

  // Has to run again after each restart, because the listener belongs to the manager of the world
  // just loaded. The string heard belongs to the fixture and goes on growing.
  void Start() {
    world.Load(R"({ "children": [{ "FireEventAndRemoteManager": {} }, { "GameSession": {} }] })");
    Manager::Instance->FetchCompleted.Add(Manager::Instance.Get(),
                                          [this](FetchStatus status) { heard += NameOf(status) + ";"; });
  }
  // Each pass waits in real time before it runs a frame and counts as 0.02 seconds, so Play(1)
  // makes about fifty passes. Where no download matters, the tests use world.Play instead.
  void Play(float seconds) {  // downloads come from a thread of their own
    for (float played = 0; played < seconds; played += 0.02f) {
      EXPECT_TRUE(World::WaitBeside(20));
      world.Frames();
    }
  }
  void StartAgain() {
    world.Restart();
    Start();
    Play(1);
  }
  void Offer(const std::string& key, int version, const std::string& text) {
    Files::Write("stand-ins/files/" + key + ".json", text);
    // Starts from the changes already there, so that several files can be on offer at once.
    // Offering a key again replaces its entry.
    auto values = FromJson<OrderedMap<std::string, std::string>>(world.Read("LocalRemoteConfig.Changes"));
    values[key] = Format(R"({"url": "/{0}.json", "version": {1}})", key, version);
    WriteMember("LocalRemoteConfig.Changes", ToJson(values));
  }
  // There are two sinks because the test of life prices reads the second row as well.
  static std::string Economy(int winBase) {
    return Format(R"({"version": 3, "conceptSources": [{"levelWinBase": {0}}], "conceptSinks": [{}, {}],
                      "conceptInApps": [{}], "conceptCampaigns": [{}]})",
                  winBase);
  }
  static int WinBase() { return EditorClassInitializer::Instance->CurrentSource().levelWinBase; }
};

TEST_F(Remote, WithoutNetworkTheGameGoesOnAtOnce) {
  WriteMember("LocalConnectivity.IsOffline", "true");
  Start();
  EXPECT_EQ(Manager::Instance->Status(), FetchStatus::Pending);
  Play(0.2f);
  EXPECT_EQ(heard, "Failure;");
  EXPECT_TRUE(Manager::Instance->CheckFirebaseStatus());
  EXPECT_FALSE(Manager::Instance->IsFetchSuccessful());

  WriteMember("LocalConnectivity.IsOffline", "false");
  // Once the network is back, the earlier failure no longer lets the game pass; a new fetch has to
  // succeed first.
  EXPECT_FALSE(Manager::Instance->CheckFirebaseStatus());
  Manager::Instance->FetchDataAsync().Forget();
  Play(1);
  EXPECT_EQ(heard, "Failure;Success;") << "whoever needs the values may ask again";
  EXPECT_TRUE(Manager::Instance->CheckFirebaseStatus());
}

TEST_F(Remote, AFetchThatTakesTooLongHasFailed) {
  // The answer would come after 25 seconds. The failure is told between 19 and 20.5 seconds, and
  // the last stretch runs beyond 25 to show that the late answer changes nothing.
  WriteMember("LocalRemoteConfig.Delay", "25");
  Start();
  world.Play(19);
  EXPECT_EQ(heard, "");
  world.Play(1.5f);
  EXPECT_EQ(heard, "Failure;");
  world.Play(10);
  EXPECT_EQ(heard, "Failure;");
}

TEST_F(Remote, OpeningLevelsFollowTheServer) {
  WriteMember("LocalRemoteConfig.Changes",
              R"({"PiggyOpeningLevel": "soon", "TeamOpeningLevel": "15", "BattlePassOpeningLevel": "40",
                  "InterstitialPerLevelUpdateUpperLimit": "", "IsSegmentationApplicable": "True"})");
  std::string changes;
  // Connected before the start, so that nothing written during the fetch is missed. It has to be
  // removed before the local string it writes to goes away.
  auto connection = PlayerPrefsManager::PlayerPrefsSetActions.Always(
      [&](PlayerPrefsEnums key, std::string value, std::string, PlayerPrefsEntryType) {
        if (NameOf(key).ends_with("OpeningLevel")) changes += Format("{0}={1};", key, value);
      });
  Start();
  Play(1);
  PlayerPrefsManager::PlayerPrefsSetActions.Remove(connection);
  // "soon" is no number, so the piggy level is not written at all, and the bad value doesn't keep
  // the others from being taken.
  EXPECT_EQ(changes, "TeamOpeningLevel=15;BattlePassOpeningLevel=40;");
  EXPECT_EQ(Manager::Instance->InterstitialLevelBasedCheckUpperLimit(), 50);
  EXPECT_FALSE(Manager::Instance->IsSegmentationApplicable()) << "only \"true\" is";
  EXPECT_TRUE(Manager::Instance->IsLevelWinCoinGainEnabled());
}

TEST_F(Remote, ANewEconomyIsFetchedOnceItCanBeUsed) {
  StartAgain();
  const int builtIn = WinBase(), builtInVersion = Store::GetVersion("gameEconomyFile");
  EXPECT_EQ(builtInVersion, 1);

  const struct {
    const char *fault, *value, *text;
  } faults[] = {
      {"LocalFileServer.Refuses", "true", ""},
      {"LocalFileServer.IsOffline", "true", ""},
      {"LocalFileServer.Refuses", "false", "<html>"},
      {"LocalFileServer.Refuses", "false", "{}"},
  };
  for (auto& c : faults) {
    // A row without a text offers a good economy, so that only the server's fault can be what
    // stops it.
    Offer("gameEconomyFile", 3, *c.text ? c.text : Economy(77));
    WriteMember(c.fault, c.value);
    StartAgain();
    EXPECT_EQ(WinBase(), builtIn) << c.fault << c.text;
    EXPECT_EQ(Store::GetVersion("gameEconomyFile"), builtInVersion);
    EXPECT_TRUE(Manager::Instance->CheckFirebaseStatus()) << "scenes needn't wait";
    // Both switches are reset, so that each round meets its own fault alone.
    WriteMember("LocalFileServer.Refuses", "false");
    WriteMember("LocalFileServer.IsOffline", "false");
  }

  // The failed rounds left version 1 in storage, so version 3 still counts as new.
  Offer("gameEconomyFile", 3, Economy(77));
  StartAgain();
  EXPECT_EQ(WinBase(), 77);
  EXPECT_EQ(Store::GetVersion("gameEconomyFile"), 3);
  EXPECT_EQ(Store::GetStoredResourceName("gameEconomyFile"), "gameEconomyFile");
  Offer("gameEconomyFile", 3, Economy(78));
  StartAgain();
  EXPECT_EQ(WinBase(), 77) << "not asked for again";

  Files::Write("AppData/GameEconomy", "damaged");
  StartAgain();
  // With the stored copy unreadable, version 3 is downloaded again, and the text on offer is by
  // now the one with 78.
  EXPECT_EQ(WinBase(), 78) << "comes anew";

  // Without a network the server can't supply its economy again, so what remains is what the
  // changed app version brought back.
  WriteMember("LocalConnectivity.IsOffline", "true");
  Storage::Set("appVersion", std::string("0.9"));
  StartAgain();
  EXPECT_EQ(WinBase(), builtIn) << "an update brings its own";
  EXPECT_EQ(Store::GetVersion("gameEconomyFile"), builtInVersion);
}

TEST_F(Remote, ScenesWaitForTheEconomyOnly) {
  Offer("gameEconomyFile", 3, Economy(77));
  Offer("LifeShop", 1, R"({"price": 45})");
  world.Restart();
  Start();
  // Each call makes just one pass, so the loop stops at the first frame with the new economy,
  // before the other file has arrived. The limit of 100 ends it if the economy doesn't come.
  for (int frame = 0; frame < 100 && WinBase() != 77; ++frame) Play(0.01f);
  EXPECT_EQ(WinBase(), 77);
  EXPECT_EQ(Store::GetVersion("LifeShop"), 0) << "is still on its way";
  EXPECT_TRUE(Manager::Instance->CheckFirebaseStatus());
}

TEST_F(Remote, PricesOfLivesStayWithTheirEconomy) {
  auto price = [](int row) { return EditorClassInitializer::Instance->Economy().conceptSinks[row].lifeShop; };
  Offer("gameEconomyFile", 3, Economy(77));
  Offer("LifeShop", 1, R"({"price": 45, "inflationPerConcept": 2})");
  StartAgain();
  // Row 0 costs 45 and row 1 costs 45 * 2 = 90. The next start has to give 90 again, not apply the
  // inflation to prices already raised.
  EXPECT_EQ(price(1), 90);
  StartAgain();
  EXPECT_EQ(price(1), 90);
  Offer("gameEconomyFile", 4, Economy(79));
  // The new economy arrives together with an unusable price file, so the prices of version 1 have
  // to be carried over to it.
  Offer("LifeShop", 2, "{}");
  StartAgain();
  EXPECT_EQ(WinBase(), 79);
  EXPECT_EQ(price(0), 45) << "never for nothing";
  for (auto* senseless :
       {R"({"price": 2147483647})", R"({"price": 45, "inflationPerConcept": 99})", R"({"price": -5})"}) {
    Offer("LifeShop", 2, senseless);
    StartAgain();
    EXPECT_EQ(price(0), 45) << senseless;
    EXPECT_NE(world.Log().find("LifeShop can't be used"), std::string::npos) << senseless;
  }
  // A refused file doesn't raise the stored version, so a corrected version 2 can still be taken
  // below.
  EXPECT_EQ(Store::GetVersion("LifeShop"), 1);

  Offer("LifeShop", 2, R"({"price": 50})");
  WriteMember("LocalFileServer.Refuses", "true");
  StartAgain();
  EXPECT_EQ(price(0), 45);
  WriteMember("LocalFileServer.Refuses", "false");
  StartAgain();
  EXPECT_EQ(price(0), 50) << "asked for again, though the economy hasn't changed";
}

TEST_F(Remote, NothingChangesWhereNothingCanBeStored) {
  StartAgain();
  auto& classes = *EditorClassInitializer::Instance;
  const int builtIn = WinBase(), livesCost = classes.CurrentSink().lifeShop;
  // A plain file now has the name of the folder, so saving fails. Both calls must throw before
  // they change the values in memory.
  Files::Write("AppData", "in the way of the folder");
  EXPECT_ANY_THROW(classes.TakeEconomy(Economy(77)));
  EXPECT_ANY_THROW(classes.TakeLifeShop(R"({"price": 45})"));
  EXPECT_EQ(WinBase(), builtIn);
  EXPECT_EQ(classes.CurrentSink().lifeShop, livesCost);
}

TEST_F(Remote, TheChampionsLeagueGetsItsFile) {
  std::string files;
  Entity league;
  ChampionsLeagueFile::Loaded.Add(&league, [&](std::string json, std::string name) {
    files += name + json + ";";
    // The return value tells whether the file could be used. False for "{}" makes the loader go
    // back to the stored copy.
    return json != "{}";
  });
  Offer("championsLeagueConfigFile", 7, R"({"levels": []})");
  StartAgain();
  StartAgain();
  Offer("championsLeagueConfigFile", 8, "{}");
  StartAgain();
  const std::string good = R"(championsLeagueConfigFile{"levels": []};)";
  // In order: the download, the stored copy at the second start, the refused version 8, and the
  // stored copy once more.
  EXPECT_EQ(files, good + good + "championsLeagueConfigFile{};" + good);
  EXPECT_EQ(Store::GetVersion("championsLeagueConfigFile"), 7);

  files.clear();
  Files::Write("cl_config", "damaged");
  Offer("championsLeagueConfigFile", 7, R"({"levels": []})");
  StartAgain();
  // The damaged text isn't handed to the league at all; it hears only the new download.
  EXPECT_EQ(files, good) << "comes anew";
}

TEST_F(Remote, SessionsAreCounted) {
  Start();
  world.Restart();
  Start();
  EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::sessionCount), 2);
}
