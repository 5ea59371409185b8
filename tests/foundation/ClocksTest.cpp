/*
 * Tests how the game keeps the right time although a player can change the device's clock. The
 * fixture loads the clocks with a local stand for the time server and for the network, whose
 * members each test sets before it lets answers arrive with Answer. NtpClient reads the server's
 * bytes, NetworkTimeManager offers the time, and without a usable answer it gives the device's.
 * Losing and regaining focus makes the clocks check themselves again. The last tests cover how the
 * connection itself is noticed.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/world/World.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeManager.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "foundation/time/NetworkTimeManager.h"
#include "foundation/time/NtpClient.h"

static std::string changes;
// Writes a plus when network time comes into use and a minus when the device's clock takes over.
// It outlives the worlds, so the fixture clears the text for every test.
static auto hearChanges =
    NetworkTimeManager::OnConnectionStatusChanged.Always([](bool isUsing) { changes += isUsing ? '+' : '-'; });

struct Clocks : testing::Test {
  TestWorld world;
  Ref<Object> clocks;
  Clocks() {
    changes.clear();
    WriteMember("LocalTimeServer.Delay", "0.1");
    // Loading doesn't yet settle anything: tests still change the server's members after it, and
    // the first answer follows them.
    clocks = world.Load(R"({ "use": "foundation/time/Clocks" })");
  }
  // Waits for the threads and runs frames in turn, as the game takes up in a frame what has
  // arrived. The server's Delay counts in played time, so these frames cover the 0.1 seconds of
  // the fixture but not the 4 of TakeALateAnswer.
  void Answer() {  // pages come from a thread of their own
    for (int i = 0; i < 20; ++i) {
      EXPECT_TRUE(World::WaitBeside(20));
      world.Frames();
    }
  }
  // Asking uses up the news, so a second call sees just what was logged after the first.
  bool HasLogged(std::string_view text) { return world.News().find(text) != std::string::npos; }
  static void Focus(bool hasFocus) { World::Now().Focus(hasFocus); }
  static double AheadOfDevice() {
    return (NetworkTimeManager::Instance->UtcNow() - DeviceClock::UtcNow()).TotalSeconds();
  }
};

TEST_F(Clocks, KeepTheNetworksTime) {
  WriteMember("LocalTimeServer.SecondsAhead", "60");
  EXPECT_FALSE(DateTimeManager::Instance->IsUsingNetworkTime());
  Answer();
  EXPECT_EQ(changes, "+") << world.Log();
  EXPECT_NEAR(AheadOfDevice(), 60, 0.5);

  DeviceClock::Advance(TimeSpan::Days(1));
  // The device went ahead by 86400 seconds and the game's time didn't follow, so it is now that
  // much behind, less the 60 it had before.
  EXPECT_NEAR(AheadOfDevice(), 60 - 86400, 0.5) << "the player's change doesn't count";
  EXPECT_EQ(DefaultDateTimeNowProvider::Instance->UtcNow(), DeviceClock::UtcNow());

  WriteMember("LocalConnectivity.IsOffline", "true");
  world.Play(1.1f);
  EXPECT_FALSE(InternetConnectionListener::Instance->CanConnect());
  Focus(false);
  // Offline and with the focus lost, the last answer no longer counts, and the device's changed
  // clock is what gets stored as the time of leaving.
  EXPECT_EQ(AheadOfDevice(), 0) << "nobody can say better";
  EXPECT_EQ(StaticPlayerPref::ExitDateTime().UnixSeconds(), DeviceClock::UtcNow().UnixSeconds());
  // Undoes the day and adds 59 seconds, which leaves the device one second short of the network's
  // 60. That is near enough to be trusted again without asking.
  DeviceClock::Advance(TimeSpan::Days(-1) + TimeSpan::Seconds(59));
  Focus(true);
  EXPECT_EQ(changes, "+-+") << "the device's clock is right by the last answer";
}

TEST_F(Clocks, GoOnWhateverTheGameDoes) {
  WriteMember("LocalTimeServer.SecondsAhead", "1");
  Answer();
  for (int i = 0; i < 20; ++i) World::Now().Frame(0.5f);  // frames tell nothing of the time
  EXPECT_NEAR(AheadOfDevice(), 1, 0.5);
  // Empties the news, so that the check at the end covers what came after the pause.
  world.News();
  Focus(false);
  World::Now().Pause(true);
  // Pass lets real time go by for all clocks, while Advance in the other tests moves the device's
  // alone. So the difference is still one second after the hour.
  DeviceClock::Pass(TimeSpan::Hours(1));
  World::Now().Pause(false);
  Focus(true);
  EXPECT_TRUE(DateTimeManager::Instance->IsUsingNetworkTime());
  EXPECT_NEAR(AheadOfDevice(), 1, 0.5);
  Answer();
  EXPECT_FALSE(HasLogged("NTP")) << "nobody had to be asked";
}

TEST_F(Clocks, StoreWhenThePlayerLeft) {
  DeviceClock::Set(DateTime::FromText("2026-12-18T12:00:00Z"));
  world.Play(5);
  World::Now().Quit();
  // If no time was stored, the present one would be given. Moving the clock on makes the two
  // differ.
  DeviceClock::Advance(TimeSpan::Hours(1));  // nothing stored would be now
  EXPECT_EQ(StaticPlayerPref::ExitDateTime().ToText(), "2026-12-18T12:00:05Z");
}

TEST_F(Clocks, AskTheServerOnceForEachNeed) {
  Answer();
  EXPECT_TRUE(HasLogged("NTP: Received network time"));
  Focus(false);
  Focus(true);
  // The four changes after the first come from the focus alone, before another answer can arrive.
  EXPECT_EQ(changes, "+-+-+");
  Answer();
  EXPECT_FALSE(HasLogged("NTP")) << "the device's clock was right";
  // Three seconds are more than the one second that passes as right in KeepTheNetworksTime.
  DeviceClock::Advance(TimeSpan::Seconds(3));
  Focus(false);
  Focus(true);  // while the first question is still under way
  Answer();
  EXPECT_TRUE(DateTimeManager::Instance->IsUsingNetworkTime()) << world.Log();
}

TEST_F(Clocks, LiveWithoutAnAnswer) {
  WriteMember("LocalTimeServer.Refuses", "true");
  Answer();
  // The frames in Answer take less time than the timeout, which the next second completes.
  EXPECT_FALSE(HasLogged("NTP Timeout."));
  world.Play(1);
  EXPECT_TRUE(HasLogged("NTP Timeout."));
  EXPECT_EQ(AheadOfDevice(), 0);
  EXPECT_EQ(changes, "");
  // The timeout doesn't give up the hope of an answer. That takes some seconds more, within the
  // ten below.
  EXPECT_TRUE(Clock::IsNetworkTimeDue()) << "it may still come";
  for (int second = 0; second < 10; ++second) {
    world.Play(1);
    Answer();  // else the pages could seem to take longer than that
  }
  EXPECT_FALSE(Clock::IsNetworkTimeDue());
}

TEST_F(Clocks, TakeALateAnswer) {
  WriteMember("LocalTimeServer.Delay", "4");
  WriteMember("LocalTimeServer.SecondsAhead", "60");
  EXPECT_TRUE(Clock::IsNetworkTimeDue());
  Answer();
  world.Play(3);
  EXPECT_TRUE(HasLogged("NTP Timeout."));
  // The answer is on its way for 4 seconds. It has been given up as a timeout by now, but must
  // still be taken when it comes.
  EXPECT_FALSE(Clock::KnownNetworkUtcNow());
  world.Play(2);
  EXPECT_NEAR(AheadOfDevice(), 60, 0.5);
  EXPECT_FALSE(Clock::IsNetworkTimeDue());
}

TEST_F(Clocks, ExpectNoAnswerWithoutANetwork) {
  WriteMember("LocalConnectivity.IsOffline", "true");
  EXPECT_TRUE(Clock::IsNetworkTimeDue());
  world.Frames(2);
  EXPECT_FALSE(Clock::IsNetworkTimeDue());
}

TEST_F(Clocks, TakeATestersTime) {
  Answer();
  auto& clock = *NetworkTimeManager::Instance;
  const DateTime mock(2030, 1, 1);
  DateTimeManager::Instance->SetMockUtcNow(mock);
  // Set through one manager, the mock is given by the other too, and counts as UTC. ActualUtcNow
  // looks past it, and an empty value takes it away again.
  EXPECT_EQ(clock.UtcNow(), mock);
  EXPECT_EQ(clock.UtcNow().GetKind(), DateTime::Kind::Utc);
  EXPECT_NE(clock.ActualUtcNow(), mock);
  clock.SetMockUtcNow({});

  // Moves the device an hour off the network, so that the comparisons below can tell whose time is
  // given.
  DeviceClock::Advance(TimeSpan::Hours(1));
  // Passing off the device's time as the network's works with testButtons set, and even then
  // ActualUtcNow keeps to the network. Without them the option has no effect.
  const struct {
    int testButtons;
    TestUserTimeOption option;
    bool isUsingNetworkTime, isDeviceTime, isActuallyDeviceTime;
  } cases[] = {
      {0, TestUserTimeOption::NetworkTime, true, false, false},
      {0, TestUserTimeOption::DeviceTime, false, true, true},
      {0, TestUserTimeOption::DeviceTimeAsNetworkTime, true, false, false},
      {1, TestUserTimeOption::DeviceTimeAsNetworkTime, true, true, false},
  };
  for (auto& c : cases) {
    Storage::Set("testButtons", c.testButtons);
    clock.SetTimeOption(c.option);
    EXPECT_EQ(clock.IsUsingNetworkTime(), c.isUsingNetworkTime) << NameOf(c.option);
    EXPECT_EQ(clock.UtcNow() == DeviceClock::UtcNow(), c.isDeviceTime) << NameOf(c.option);
    EXPECT_EQ(clock.ActualUtcNow() == DeviceClock::UtcNow(), c.isActuallyDeviceTime) << NameOf(c.option);
  }
}

// What a server sends: seconds since 1900, and their fraction.
static std::string NtpAnswer(std::uint32_t seconds, std::uint32_t fraction) {
  std::string answer(48, '\0');
  for (int i = 0; i < 8; ++i) answer[40 + i] = char((i < 4 ? seconds : fraction) >> (24 - i % 4 * 8));
  return answer;
}

TEST(NtpClient, ReadsTheMomentOfSending) {
  TestWorld world;
  auto client = Object::Create("Clock")->Add<NtpClient>();
  int answers = 0;
  client->OnTimeInitialized.Add(client.Get(), [&] { ++answers; });
  // Less the 2,208,988,800 seconds from 1900 to 1970 this is 1,797,591,600 in Unix time, 11
  // o'clock on that day.
  constexpr std::uint32_t december = 4'006'580'400;
  client->ProcessTimeData(NtpAnswer(december, 0));
  EXPECT_EQ(client->UtcNow().ToText(), "2026-12-18T11:00:00Z");
  // The largest fraction is just short of a whole second and is rounded up to the next.
  client->ProcessTimeData(NtpAnswer(december, ~0u));
  EXPECT_EQ(client->UtcNow().ToText(), "2026-12-18T11:00:01Z");
  // Two answers were read, but the event tells of the first alone.
  EXPECT_EQ(answers, 1);
  constexpr std::uint32_t in1970 = 2'208'988'800;
  // One byte too short, no time at all, the very start of Unix time, and the last moment that can
  // be counted. They throw and leave the time as it was.
  for (auto& senseless :
       {NtpAnswer(december, 0).substr(1), NtpAnswer(0, 0), NtpAnswer(in1970, 0), NtpAnswer(~0u, ~0u)}) {
    EXPECT_THROW(client->ProcessTimeData(senseless), std::runtime_error);
    EXPECT_EQ(client->UtcNow().ToText(), "2026-12-18T11:00:01Z") << "as before";
  }
  // The 32 bits run over on 2036-02-07 at 06:28:16, and 90 seconds after that is 06:29:46. So a
  // small number is a time after the turn, although a plain 0 is refused above.
  client->ProcessTimeData(NtpAnswer(90, 0));
  EXPECT_EQ(client->UtcNow().ToText(), "2036-02-07T06:29:46Z") << "servers have begun to count anew";
}

// --- the connection
struct InternetConnection : Clocks {};

TEST_F(InternetConnection, IsThereWhenAPageComes) {
  auto& listener = *InternetConnectionListener::Instance;
  EXPECT_FALSE(listener.CanConnect());
  Answer();
  EXPECT_TRUE(listener.CanConnect());
  WriteMember("LocalConnectivity.PageStatus", "500");
  // Time has to pass before the page is asked for again and the bad status is noticed.
  world.Play(1);
  Answer();
  EXPECT_FALSE(listener.CanConnect());
  EXPECT_TRUE(HasLogged("Check connection failed: "));
}

TEST_F(InternetConnection, IsLostWithTheNetwork) {
  world.Frames();  // asks for the page
  WriteMember("LocalConnectivity.IsOffline", "true");
  Answer();
  world.Play(2);
  EXPECT_FALSE(InternetConnectionListener::Instance->CanConnect()) << "a late page proves nothing";
  // Being without a network is no failure worth logging, unlike a page with a bad status.
  EXPECT_FALSE(HasLogged("connection"));
}
