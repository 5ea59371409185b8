// The player's team mates on the game's own server. They ask for lives and send some, come to a team that the player
// has founded, and answer when he asks to join theirs: by the game's clock, also for the time when the game was closed.
// On a real server others do that.
//
//   given call TeamMates.KeepStill true     in a journey: nothing happens by itself, also after the next starts
//   call TeamMates.Found Ben "Bens" false   Ben founds a closed team; the player isn't in it yet
//   call TeamMates.Join Ben                 he joins the player's team, or asks to if that is closed
//   call TeamMates.Ask Ben                  he asks for lives. Who isn't there yet joins first
//   call TeamMates.Send Ben                 he sends the player a life
//   call TeamMates.Answer true              the leader lets the player in, or refuses
//   call TeamMates.Treat promote            the leader makes him a co-leader; also: demote, kick, ban
//
// These also work on a real server. They end when the game has got word of it, which it reads in the next frame.
#pragma once
#include "engine/Service.h"
#include "online/teams/mates/MatesAtWork.h"

class TeamMates : public Entity {
 public:
  static inline Service<TeamMates> Instance;
  TeamMates();

  void KeepStill(bool isStill);
  void Found(std::string name, std::string team, bool isOpen);
  void Join(std::string name);
  void Ask(std::string name);
  void Send(std::string name);
  void Answer(bool isWelcome);
  void Treat(std::string how);

 private:
  Task<> Live();
  void Look();
  void Remember(std::int64_t now);
  OtherPlayer Find(const std::string& name);
  std::int64_t next = 0;  // when something may be due, in Unix seconds
  bool isBusy = false;
};
