// A WebSocket on a thread of its own: texts go out and come in.
#pragma once
#include <functional>
#include <memory>
#include <string>

struct GameServerAddress;

class GameServerWire {
 public:
  struct Ends {                                     // called on the wire's thread
    std::function<void(std::string error)> opened;  // "" if it is open now; else that is the end
    std::function<void(std::string text)> received;
    std::function<void()> closed;  // once it was open, however that ended; the last call
  };
  virtual ~GameServerWire() = default;
  virtual void Send(std::string text) = 0;
  virtual void Close() = 0;  // nothing is received any more

  static std::shared_ptr<GameServerWire> Open(const GameServerAddress& address, std::string target,
                                              float timeoutSeconds, Ends ends);
};
