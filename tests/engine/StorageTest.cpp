/*
 * Tests that stored values come back with their types, and that they outlast damaged files, power
 * cuts and a killed process. Some tests go through Storage and Stored in a TestWorld, where
 * Restart reads the values from disk again; others open StorageFile directly on a folder of their
 * own. Three files hold the values, and the tests spoil one or more of them to see what is found
 * when they are next opened. The last two cover the game's own Files folder and the device's
 * clock.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <limits>

#include "engine/DateTime.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/storage/StorageFile.h"

// These live as long as the process, while every test makes its own world. They hold a key and a
// fallback, and read from whichever world there is now.
static Stored<int> coins{"coins", 100};
static Stored<float> volume{"volume", 0.5f};
static Stored<std::string> player{"player", "nobody"};

static std::string heard;
// Registered once for all tests, so changes of coins in any of them are added to heard. It has to
// stand below coins and heard, as statics of one file are set up in their order.
static auto hearCoins = coins.Changed().Always([](int now) { heard += Format("{0} ", now); });

TEST(Storage, KeepsValuesWithTheirTypes) {
  TestWorld world;
  // 100 coins and the 6 letters of nobody.
  EXPECT_EQ(coins + player.Get().size(), 106u) << "the fallbacks";
  // The length is given because the text contains a zero byte, at which it would otherwise end.
  const std::string odd("\xff\0\n\"", 4);
  coins = std::numeric_limits<int>::min();
  // It must come back as a float, not as the whole number it looks like.
  volume = 1;  // a whole float
  player = odd;
  Storage::Set("level 7", 0.1f);
  world.Restart();
  EXPECT_EQ(coins, std::numeric_limits<int>::min());
  EXPECT_EQ(volume, 1.0f);
  EXPECT_EQ(Stored<std::string>("nickname").Get(), "");
  EXPECT_EQ(player.Get(), odd);
  EXPECT_EQ(Storage::Get("level 7", 0.0f), 0.1f);
  EXPECT_EQ(Storage::Get("level 7", 3), 3) << "read as another type";
  // Asking for the nickname above with a fallback mustn't have created it.
  EXPECT_EQ(Storage::Keys(), (std::vector<std::string>{"coins", "level 7", "player", "volume"}));

  Storage::Set("coins", "many");  // now a text
  // A value of another type counts as none for reading, so the fallback is given, but the key
  // still exists.
  EXPECT_EQ(coins, 100);
  EXPECT_TRUE(coins.Exists());
  coins.Delete();
  world.Restart();
  EXPECT_FALSE(coins.Exists());
  EXPECT_EQ(world.Log(), "");
}

TEST(Storage, TellsEveryListenerOfItsKey) {
  heard.clear();
  {
    TestWorld world;
    coins = 5;
    Storage::Set("coins", 6);
    Storage::Set("coins", 7.5f);  // of no interest to those who count
  }
  TestWorld next;
  EXPECT_EQ(coins, 100) << "another world begins clean, but is listened to as well";
  coins = 8;
  // The 7.5 isn't heard, and neither is the return to 100 with the new world, as nobody set it.
  EXPECT_EQ(heard, "5 6 8 ");
}

// A file that can't be opened gives an empty text.
static std::string BytesOf(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}
static void Replace(const std::filesystem::path& file, const std::string& bytes) {
  std::ofstream(file, std::ios::binary) << bytes;
}
static constexpr auto storedFiles = {"values.cbor", "values-by-turns.cbor", "values-on-disk.cbor"};

// Where writing takes no time: a disk would take seconds for a thousand files.
struct QuickFolder {
  // The process number keeps runs at the same time apart. The folder is deleted with everything in
  // it at the end.
  const std::filesystem::path path =
      std::filesystem::exists("/dev/shm") ? Format("/dev/shm/tumbix-{0}", int(getpid())) : Files::Folder();
  ~QuickFolder() { std::filesystem::remove_all(path); }
};

TEST(Storage, LosesAMomentAtMostToDamage) {
  TestWorld world;
  QuickFolder folder;
  Dice dice;
  // Empties the bytes, turns them all to zero or cuts them off, each in one of eight cases; the
  // other five flip a single bit, which just a checksum or the like can notice.
  auto damage = [&](std::string bytes) {
    auto at = std::size_t(dice.Range(0, int(bytes.size())));
    int kind = dice.Range(0, 8);
    if (kind == 0) return std::string();
    if (kind == 1) return std::string(bytes.size(), '\0');
    if (kind == 2) return bytes.substr(0, at);
    bytes[at] = char(bytes[at] ^ 1 << dice.Range(0, 8));
    return bytes;
  };
  for (int last = 1; last <= 1000; ++last) {
    {
      StorageFile storage(folder.path);
      storage.Set("coins", last);
      storage.Set("stars", Format("{0}, of {1} levels", 3 * last, last));
      storage.Save();
    }
    // One of the three is spoiled after each save, and what is spoiled stays there for the next
    // round. Opening must still find the latest values, so they have to be in another file as
    // well.
    auto damaged = folder.path / storedFiles.begin()[dice.Range(0, 3)];
    if (!std::filesystem::exists(damaged)) continue;
    Replace(damaged, damage(BytesOf(damaged)));
    StorageFile storage(folder.path);
    auto* coins = storage.Find("coins");
    ASSERT_TRUE(coins) << last << ": " << world.Log();
    ASSERT_EQ(std::get<int>(*coins), last);
    // The stars are worked out from the same number, which shows that both values come from the
    // same save.
    ASSERT_EQ(std::get<std::string>(*storage.Find("stars")), Format("{0}, of {1} levels", 3 * last, last));
  }
  // Without this the test would also pass if no damage had ever been noticed.
  EXPECT_NE(world.News().find("Storage: can't read"), std::string::npos);
}

TEST(Storage, GoesOnFromTheDiskAfterAPowerCut) {
  TestWorld world;
  auto folder = std::filesystem::path(Files::Folder()).parent_path();
  coins = 7;
  world.Restart();
  // The state with 7 coins. Put back below, it is readable but old, and with values.cbor empty the
  // 9 can just come from values-on-disk.cbor.
  auto older = BytesOf(folder / "values-by-turns.cbor");
  coins = 8;
  world.Frames();
  coins = 9;
  world.Restart();
  Replace(folder / "values.cbor", "");  // the newest bytes of both never reached the disk
  Replace(folder / "values-by-turns.cbor", older);
  world.Restart();
  EXPECT_EQ(coins, 9);
}

TEST(Storage, ReadsFilesOfOlderVersions) {
  TestWorld world;
  auto folder = std::filesystem::path(Files::Folder()).parent_path();
  std::filesystem::create_directories(folder);
  // The text is in two parts because a hex escape takes every hex digit that follows: the c of
  // coins would become part of it.
  Replace(folder / "values.cbor",
          "\xa1\x65"
          "coins\x18\x2a");  // without a checksum
  world.Restart();
  EXPECT_EQ(coins, 42);
  // One frame must be enough to write the values to another file too, as values.cbor is emptied
  // next.
  world.Frames();
  Replace(folder / "values.cbor", "");
  world.Restart();
  EXPECT_EQ(coins, 42) << "safe from the first frame on";
}

TEST(Storage, SetsAsideWhatItCantRead) {
  TestWorld world;
  auto folder = std::filesystem::path(Files::Folder()).parent_path();
  coins = 7;
  // Restarts and frames in turn, so that the files have been written before they are spoiled.
  world.Restart();
  world.Frames();
  world.Restart();
  // This is the beginning of the file in the test above, cut off before the key. With no file left
  // to fall back on, the values start from their fallbacks.
  for (auto* file : storedFiles) Replace(folder / file, "\xa1\x65");
  world.Restart();
  EXPECT_EQ(coins, 100);
  EXPECT_NE(world.Log().find("the game begins anew"), std::string::npos);
  EXPECT_EQ(BytesOf(folder / "values.damaged-3.cbor"), "\xa1\x65") << "each is kept as it was";
}

// A process that writes is killed 50 times; --gtest_repeat=20 makes it a thousand.
TEST(Storage, SurvivesBeingKilled) {
  TestWorld world;
  QuickFolder folder;
  // Can be worked out from the number alone: 53 gives 1200 times the letter b. So a text that
  // doesn't match its number shows a save that is half old and half new. The lengths go from 0 to
  // 19600.
  auto textOf = [](int number) { return std::string(std::size_t(number % 50) * 400, char('a' + number % 26)); };
  static Dice dice;
  int last = 0;
  for (int round = 0; round < 50; ++round) {
    int news[2];
    ASSERT_EQ(pipe(news), 0);
    pid_t writer = fork();
    if (!writer) {
      StorageFile storage(folder.path);
      // Runs until it is killed, and goes on from the last number found. A number is sent through
      // the pipe after its save has returned, so whatever the parent hears must be on disk.
      for (int number = last + 1;; ++number) {
        storage.Set("number", number);
        storage.Set("text", textOf(number));
        storage.Save();
        if (write(news[1], &number, sizeof number) < 0) _exit(1);
      }
    }
    // The parent's copy of the writing end has to be closed, or reading would never see the end of
    // the pipe and would wait forever once the writer is dead.
    close(news[1]);
    int saved = 0;
    // At the end of the pipe it gives false and leaves saved as it was, so after the loop below
    // saved is the last number the writer reported.
    auto hear = [&] { return read(news[0], &saved, sizeof saved) == sizeof saved; };
    EXPECT_TRUE(hear());
    // The empty asm keeps the compiler from dropping the loop.
    for (int wait = dice.Range(0, 200'000); wait--;) asm volatile("");  // another moment each time
    kill(writer, SIGKILL);
    // The writer must be gone before its files are opened here.
    waitpid(writer, nullptr, 0);
    while (hear()) continue;
    close(news[0]);

    StorageFile storage(folder.path);
    auto* number = storage.Find("number");
    ASSERT_TRUE(number) << "round " << round << ": " << world.Log();
    last = std::get<int>(*number);
    // It may be one more than was reported, if the writer died between saving and telling, but
    // never less.
    ASSERT_GE(last, saved);
    ASSERT_EQ(std::get<std::string>(*storage.Find("text")), textOf(last));
  }
}

TEST(Files, StayInTheirFolder) {
  TestWorld world;
  Files::Write("rewards/daily/monday", "5 coins");
  Files::Write("rewards/daily/monday", "6 coins");
  // Going up is allowed as long as the path ends within the folder.
  Files::Write("rewards/../events.txt", "");
  EXPECT_EQ(Files::Read("rewards/daily/monday"), "6 coins");
  EXPECT_EQ(Files::List(""), (std::vector<std::string>{"events.txt", "rewards"}));
  EXPECT_TRUE(Files::List("nowhere").empty());
  EXPECT_THROW(Files::Read("rewards/tuesday"), std::runtime_error);
  // The folder itself is refused as well as what lies outside it. The values.cbor beside it is the
  // file of Storage.
  for (const char* path : {"", ".", "..", "../values.cbor", "rewards/../../x", "/tmp/x"}) {
    EXPECT_THROW(Files::Write(path, "x"), std::runtime_error) << path;
    EXPECT_THROW(Files::Delete(path), std::runtime_error) << path;
  }
  Files::Delete("rewards");
  EXPECT_FALSE(Files::Exists("rewards/daily/monday"));
}

TEST(DeviceClock, MovesWithGameTime) {
  TestWorld world;
  DeviceClock::Set(DateTime::FromText("2026-12-18T23:59:58Z"));
  DeviceClock::SetZone(TimeSpan::Hours(1));
  world.Play(3);
  // Three seconds after 23:59:58 it is one second past midnight, which is one o'clock in the zone
  // an hour ahead.
  EXPECT_EQ(DeviceClock::UtcNow().UnixSeconds(), DateTime::FromText("2026-12-19T00:00:01Z").UnixSeconds());
  EXPECT_EQ(DeviceClock::Now().Hour(), 1);
  DeviceClock::Advance(TimeSpan::Minutes(-15));
  EXPECT_EQ(DeviceClock::UtcNow().Minute(), 45);
}
