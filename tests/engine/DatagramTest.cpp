/*
 * Asks questions through DatagramSocket and lets plain UDP sockets on the loopback address play
 * the other side. A Replier that hears a question learns the asker's address from it and can
 * answer there, while the world's frames bring the answer to the waiting task. The second test
 * gathers ways in which a question ends without one.
 */
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/Datagram.h"
#include "engine/Test.h"

class Replier {  // on this machine
 public:
  Replier() {
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    bind(socket, reinterpret_cast<sockaddr*>(&place), size);
    // The port was bound as 0, which lets the system pick a free one; without reading it back here
    // Port() would give 0.
    getsockname(socket, reinterpret_cast<sockaddr*>(&place), &size);
  }
  ~Replier() { close(socket); }
  int Port() const { return ntohs(place.sin_port); }
  std::string Hear(sockaddr_in& sender) {
    char bytes[100];
    socklen_t size = sizeof sender;
    auto count = recvfrom(socket, bytes, sizeof bytes, MSG_DONTWAIT, reinterpret_cast<sockaddr*>(&sender), &size);
    // With nothing to read recvfrom gives -1 at once, which becomes an empty string.
    return std::string(bytes, std::size_t(std::max<ssize_t>(count, 0)));
  }
  void Say(std::string_view words, const sockaddr_in& to) {
    sendto(socket, words.data(), words.size(), 0, reinterpret_cast<const sockaddr*>(&to), sizeof to);
  }

 private:
  int socket = ::socket(AF_INET, SOCK_DGRAM, 0);
  sockaddr_in place{};
};

TEST(Datagram, IsAnsweredByItsServerOnly) {
  TestWorld world;
  Replier server, stranger;
  DatagramSocket socket;
  auto answer = socket.Ask("127.0.0.1", server.Port(), "What time is it?");
  world.Frames();
  sockaddr_in asker{};
  EXPECT_EQ(server.Hear(asker), "What time is it?");
  stranger.Say("midnight", asker);
  world.Frames(3);
  EXPECT_FALSE(answer.IsDone());
  server.Say("noon", asker);
  world.Frames(3);
  EXPECT_EQ(answer.Result(), "noon");
}

TEST(Datagram, FailsWhenNothingCanCome) {
  TestWorld world;
  DatagramSocket closed, unheard;
  auto gone = std::make_unique<DatagramSocket>();
  // The temporary is gone at the end of this statement, so its port is closed before the question
  // is sent.
  int port = Replier().Port();  // where nobody listens any more
  auto nobody = unheard.Ask("127.0.0.1", port, "Hello?");
  Replier silent;
  auto ended = closed.Ask("127.0.0.1", silent.Port(), "Hello?");
  auto abandoned = gone->Ask("127.0.0.1", silent.Port(), "Hello?");
  world.Frames();
  closed.Close();
  gone.reset();
  world.Frames(3);
  EXPECT_THROW(nobody.Result(), std::runtime_error);
  EXPECT_THROW(ended.Result(), DatagramSocketClosed);
  EXPECT_THROW(abandoned.Result(), DatagramSocketClosed);
}
