// A plain caller for tests of the game server: one call or one message after another, on this thread.
#pragma once
#include <optional>
#include <string>

struct Reply {
  int status = 0;  // 0: no answer
  std::string body;
};
// `authorization` is the whole header. GET sends no body, the others do even if it is empty.
Reply Ask(const std::string& server, const std::string& method, const std::string& path,
          const std::string& authorization, const std::string& body = "");

class VisitorSocket {
 public:
  VisitorSocket(int port, const std::string& path);  // shakes hands
  ~VisitorSocket();
  VisitorSocket(const VisitorSocket&) = delete;

  int status = 0;  // of the handshake; 101 is fine
  void Send(const std::string& text, bool isText = true);
  std::optional<std::string> Hear(double seconds);  // the next text; "closed" once it is

 private:
  bool Receive(std::size_t count, double seconds);  // so many bytes at least
  void SendFrame(int kind, const std::string& bytes);

  int socket = -1;
  std::string received;
};
