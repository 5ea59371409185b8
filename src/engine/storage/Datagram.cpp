/*
 * Sends a question to a server as one UDP datagram and waits for the answer without blocking the
 * game. Ask hands the shared socket to a coroutine, which finds the address, connects, sends, and
 * then looks for an answer once a frame. There is no time limit: the waiting ends with an answer,
 * an error or Close.
 */
#include "engine/Datagram.h"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <system_error>

#include "engine/Given.h"
#include "engine/world/World.h"

class DatagramSocket::OpenSocket {
 public:
  OpenSocket() {
    if (number < 0) throw std::system_error(errno, std::generic_category());
  }
  OpenSocket(const OpenSocket&) = delete;
  ~OpenSocket() { Close(); }
  void Close() {
    // The number becomes -1 at once, so the destructor doesn't close it a second time after Close.
    if (number >= 0) close(std::exchange(number, -1));
  }
  int Number() const {
    // This ends a question that still waits: after Close its next look at the socket throws.
    if (number < 0) throw DatagramSocketClosed();
    return number;
  }

 private:
  int number = ::socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
};

DatagramSocket::DatagramSocket() : socket(std::make_shared<OpenSocket>()) {}
void DatagramSocket::Close() { socket->Close(); }
Task<std::string> DatagramSocket::Ask(std::string server, int port, std::string question) {
  // The coroutine shares the socket instead of pointing to this object, which may be gone before
  // the answer comes.
  return AskThrough(socket, std::move(server), port, std::move(question));
}

struct FoundAddress {
  int error = 0;
  sockaddr_storage address{};
  socklen_t length = 0;
};
static FoundAddress Find(const std::string& server, int port, int flags) {
  FoundAddress found;
  addrinfo wanted{}, *all = nullptr;
  wanted.ai_family = AF_INET;
  wanted.ai_socktype = SOCK_DGRAM;
  // The port is given as digits, so no service name is looked up.
  wanted.ai_flags = flags | AI_NUMERICSERV;
  found.error = getaddrinfo(server.c_str(), std::to_string(port).c_str(), &wanted, &all);
  if (found.error) return found;
  found.length = all->ai_addrlen;
  std::memcpy(&found.address, all->ai_addr, all->ai_addrlen);
  freeaddrinfo(all);
  return found;
}

// Looking up a name can take long. A number is there at once.
static Task<FoundAddress> FindBeside(std::string server, int port) {
  Task<FoundAddress> task;
  // With this flag a name fails at once instead of being looked up, and only then is the slow way
  // taken.
  auto found = std::make_shared<FoundAddress>(Find(server, port, AI_NUMERICHOST));
  if (!found->error) {
    task.Finish(*found);
    return task;
  }
  // Both functions share `found`: the first fills it beside the game, the second passes it on.
  World::RunBeside([found, server, port] { *found = Find(server, port, 0); }, [found, task] { task.Finish(*found); });
  return task;
}

static void Check(ssize_t result) {
  if (result < 0) throw std::system_error(errno, std::generic_category());
}

Task<std::string> DatagramSocket::AskThrough(std::shared_ptr<OpenSocket> socket, std::string server, int port,
                                             std::string question) {
  auto found = co_await FindBeside(server, port);
  if (found.error) throw std::runtime_error(server + ": " + gai_strerror(found.error));
  // Connected, it takes no datagrams from others.
  Check(connect(socket->Number(), reinterpret_cast<sockaddr*>(&found.address), found.length));
  Check(send(socket->Number(), question.data(), question.size(), 0));
  for (;;) {
    char bytes[1500];
    auto count = recv(socket->Number(), bytes, sizeof bytes, 0);
    // An empty datagram is an answer, too; only a negative count means that there is none.
    if (count >= 0) {
      std::string answer(bytes, std::size_t(count));
      Given::Answer.Raise(server, answer);
      co_return answer;
    }
    // EAGAIN says that nothing has come yet and EINTR that a signal interrupted; both are tried
    // again in the next frame.
    if (errno != EAGAIN && errno != EINTR) Check(count);
    co_await NextFrame();
  }
}
