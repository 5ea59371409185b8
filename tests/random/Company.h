// What the player does with others, one thing each evening: he signs in, gives himself a name, looks at the rankings,
// joins a team or founds one, asks for lives and sends some. And he goes on on another phone.
#pragma once
#include "random/RandomPlayer.h"

class Company {
 public:
  explicit Company(RandomPlayer& player) : player(player) {}
  void Meet();  // from the map, and back to it
  void SignIn();
  void Save();
  void ChangePhone();                                                       // all that he has is there again
  static constexpr auto oneAccount = "given LocalAppleLogin.Refuses true";  // for each new device

 private:
  void LookAtRankings();
  void VisitTeam();
  void Open(const std::string& tab);
  void TryTap(const std::string& name);

  RandomPlayer& player;
  int phones = 1;
};
