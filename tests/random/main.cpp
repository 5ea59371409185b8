// Plays by chance, with each of the seeds:
//   tumbix-random hours 3 1 100    3 hours with each of the seeds from 1 to 100
//   tumbix-random month 7          a month with seed 7
//   tumbix-random quiet-month 7    the same without wrong clocks; offline-month: and without a network;
//                                  two-device-month: with two devices by turns, and now and then a late or busy network
//   tumbix-random damage 1 20      damages each stored file and each kind of answer once with each of the seeds
#include <cstdio>

#include "engine/Log.h"
#include "engine/data/Folders.h"
#include "random/Damages.h"
#include "random/Month.h"

static void PlayHours(RandomPlayer& player, int hours) {
  static constexpr int levels[] = {12, 2, 20, 45, 71, 73};
  player.Do(Format("given level {0}", levels[player.dice.Range(0, int(std::size(levels)))]));
  player.Do("start");
  for (int minute = 0; minute < 60 * hours; ++minute) {
    player.PlayFor(60);
    if (player.dice.Range(0, 10) == 0) player.Do("kill"), player.Do("start");
    if (player.dice.Range(0, 5) == 0) player.ComeToRest();
  }
}

static void PlayMonth(RandomPlayer& player, std::string_view what) {
  Month month(player);
  month.HasWrongClocks = what == "month";
  month.HasTwoDevices = what == "two-device-month";
  player.StaysOffline = what == "offline-month";
  month.Play();
}

static bool Play(int seed, auto how) {
  auto file = BuiltFolder() / Format("random-{0}.txt", seed);
  RandomPlayer player(seed, file);
  try {
    how(player);
    std::printf("seed %d: passed\n", seed);
    return true;
  } catch (const std::exception& error) {
    std::printf("seed %d: %s:%d: %s\n", seed, file.c_str(), player.Lines(), error.what());
    player.TakePicture(Format("random-{0}.png", seed));
    return false;
  }
}

int main(int count, char** words) {
  std::string_view what = count > 1 ? words[1] : "";
  auto number = [&](int place, int fallback) { return count > place ? std::atoi(words[place]) : fallback; };
  bool areHours = what == "hours", isDamage = what == "damage";
  if (!areHours && !isDamage && !what.ends_with("month")) {
    std::fprintf(stderr,
                 "usage: tumbix-random hours COUNT [SEED [LAST]]\n"
                 "       tumbix-random [quiet-|offline-|two-device-]month|damage [SEED [LAST]]\n");
    return 2;
  }
  int first = number(areHours ? 3 : 2, 1), last = number(areHours ? 4 : 3, first);
  bool isAllWell = true;
  for (int seed = first; seed <= last; ++seed)
    isAllWell &= Play(seed, [&](RandomPlayer& player) {
      if (areHours) PlayHours(player, number(2, 1));
      else if (isDamage) Damages(player).Play();
      else PlayMonth(player, what);
    });
  return isAllWell ? 0 : 1;
}
