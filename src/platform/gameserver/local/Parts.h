// The parts of the local game server, which its doors work with: HTTP, sockets and modules.
#pragma once
#include "platform/gameserver/local/Boards.h"
#include "platform/gameserver/local/Groups.h"
#include "platform/gameserver/local/Objects.h"

namespace gameserver {

struct Parts {
  using Log = Function<void(char level, std::string line)>;
  Parts(std::filesystem::path file, std::filesystem::path beginning, const Accounts::Clock& now, const Log& log)
      : now(now), log(log), database(std::move(file), std::move(beginning)) {}

  // What somebody asks for happens as a whole or not at all, is stored, and only then heard.
  template <class F> auto Do(F f) {
    struct Silence {
      Channels& channels;
      ~Silence() { channels.Forget(); }
    } silence{channels};
    Database::Change change(database);
    auto answer = f();
    change.Finish();
    channels.Deliver();
    return answer;
  }

  const Accounts::Clock& now;
  const Log& log;
  Database database;
  Accounts accounts{database, now};
  Channels channels{database, now, accounts};
  Groups groups{database, now, accounts, channels};
  Objects objects{database, now};
  Boards boards{database, now};
  std::map<std::string, Json> noted;  // by modules, until the server ends
};

}  // namespace gameserver
