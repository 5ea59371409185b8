// The line between the game and its game server, be that a real one or the one on this machine. Scenarios disturb it:
//
//   set GameServerLine.Delay 10             seconds of game time before each call; from 30 on there is no answer
//   set GameServerLine.IsOffline true       nothing comes through; LocalConnectivity.IsOffline does the same
//   set GameServerLine.FailsWith "no disk"  calls are answered with 500, and the server doesn't hear of them
//   set GameServerLine.Refuses true         the same with 403
//   set GameServerLine.LosesAnswers true    the server acts, but nobody hears its answer
//
// So the client sends each call like this, and opens its socket after the same question:
//
//   auto instead = co_await line.Reach();
//   if (instead) co_return *instead;
//   co_return line.Bring(co_await Http::Get(...));
//
// An open socket drops as soon as the line isn't open, and is deaf while answers get lost.
#pragma once
#include "engine/Http.h"
#include "engine/Service.h"
#include "platform/StandIn.h"

class GameServerLine : public Entity, public StandIn {
 public:
  static inline Service<GameServerLine> Instance;
  GameServerLine();
  ~GameServerLine() override;

  Task<std::optional<HttpReply>> Reach();   // after the delay; what comes back in place of the server's answer, if any
  HttpReply Bring(HttpReply answer) const;  // what the game gets to hear of it
  bool IsOpen() const;
  Event<> Leaving;  // a call goes out now

  bool LosesAnswers = false;
};
