// Questions to a server that fit into one datagram, as do the answers.
//
//   DatagramSocket socket;
//   auto answer = co_await socket.Ask("time.example.org", 123, question);
#pragma once
#include "engine/Task.h"

struct DatagramSocketClosed : std::runtime_error {
  DatagramSocketClosed() : std::runtime_error("the socket was closed") {}
};

class DatagramSocket {
 public:
  DatagramSocket();  // fails if the system gives none
  DatagramSocket(const DatagramSocket&) = delete;
  ~DatagramSocket() { Close(); }
  // Ends with the first datagram that comes back from this very server, however long that takes. Fails if the server
  // can't be found or reached, and with DatagramSocketClosed when this is closed or gone.
  Task<std::string> Ask(std::string server, int port, std::string question);
  void Close();

 private:
  class OpenSocket;
  static Task<std::string> AskThrough(std::shared_ptr<OpenSocket> socket, std::string server, int port,
                                      std::string question);
  std::shared_ptr<OpenSocket> socket;
};
