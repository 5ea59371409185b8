// Damages what the game reads: each stored file, and each kind of answer that comes from a server. With any of it the
// game starts and plays, and once all is whole again the player has what he had.
#pragma once
#include "engine/Event.h"
#include "engine/storage/TemporaryFolder.h"
#include "random/RandomPlayer.h"

class Damages {
 public:
  explicit Damages(RandomPlayer& player);
  ~Damages();
  void Play();  // prints what goes wrong, and fails at the end if anything has

 private:
  using Goods = std::map<std::string, int>;

  void Prepare();  // a player who has something of everything
  void DamageFiles();
  void DamageAnswers();
  void StartFrom(const std::filesystem::path& folder);
  void SpendDay();
  void Try(const std::string& what, Function<void()> steps);
  void ExpectAll(const Goods& wanted) const;
  static Goods GoodsNow();
  std::string Damaged(const std::string& text);
  std::string DamagedJson(const std::string& text);

  RandomPlayer& player;
  TemporaryFolder stored, damaged;  // all that is stored, whole and not
  std::set<std::string> kinds;      // of answers that have come
  std::string damagedKind;          // of them; "": none
  int problems = 0;
  Connection hearing;
};
