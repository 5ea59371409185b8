// A value that the game server keeps for the player. His other devices and the server's own rules change it, too. So it
// is stored only in place of what was read before, and who was too late reads and decides anew:
//
//   ServerValue prize(client, "champions_league_rewards", "reward");
//   auto change = prize.Change(session, [](const ServerText& there) { return there ? AsClaimed(*there) : there; });
//   bool isMine = co_await change;
//
// Everything here fails without an answer: then nobody knows whether the change has reached the server.
#pragma once
#include "platform/gameserver/GameServerClient.h"

using ServerText = std::optional<std::string>;  // JSON; none: nothing is there

class ServerValue : public Entity {
 public:
  ServerValue(GameServerClient& client, std::string collection, std::string key)
      : client(client), collection(std::move(collection)), key(std::move(key)) {}

  // Stores what `next` makes of the value: none deletes it, the same leaves it alone. It is asked again each time
  // somebody else was faster. Whether this call has changed anything. `others` are stored with a new value, or not at
  // all.
  using Objects = std::vector<ApiStorageObject>;
  Task<bool> Change(GameServerSession session, Function<ServerText(const ServerText& there)> next, Objects others = {});

  // --- the same in steps, for who asks the server something else between them
  struct Copy {
    Copy() {}
    ServerText Text;
    std::string Version = "*";  // another one after each change
  };
  Task<Copy> Read(GameServerSession session);
  // The copy as it is stored then; none if it isn't that version any more.
  Task<std::optional<Copy>> Replace(GameServerSession session, std::string version, ServerText next,
                                    Objects others = {});

  // for (ServerValue::Tries tries;; tries.Next())
  class Tries {
   public:
    void Next();  // fails if others have been faster too often

   private:
    int left = 20;
  };

 private:
  GameServerClient& client;
  const std::string collection, key;
};
