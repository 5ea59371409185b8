// The way in from the network: HTTP and WebSocket at one port of this machine. Everything runs in one thread, its own.
#pragma once
#include <memory>
#include <string>

#include "engine/Function.h"

class LocalPort;

namespace gameserver {

struct Question {
  std::string method, address, authorization, body;
};
struct Answer {
  int status = 200;
  std::string body;
};

class Host {  // who answers there
 public:
  virtual Answer Reply(const Question& question) = 0;
  virtual bool Welcomes(const std::string& address) = 0;  // whoever wants to open a socket there
  // The socket's number, from 1; 0 if he isn't welcome any more. `send` can be called at any time.
  virtual int Open(const std::string& address, Function<void(std::string text)> send) = 0;
  virtual bool Hear(int socket, const std::string& text) = 0;  // false: that made no sense, the socket closes
  virtual void Close(int socket) = 0;

 protected:
  ~Host() = default;
};

class Door {
 public:
  Door(Host& host, int port);  // 0: a free one; fails if the port is taken
  ~Door();                     // drops everybody
  int Port() const { return port; }

 private:
  std::unique_ptr<LocalPort> inside;
  int port = 0;
};

}  // namespace gameserver
