/*
 * Answers NTP questions over UDP at a free port of this machine. The constructor binds the socket
 * before it starts Serve, which reads in each frame what has arrived and starts an AnswerTo for
 * each question. AnswerTo waits for Delay, then sends the packet that Say builds. What the
 * question contains isn't looked at.
 */
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/Content.h"
#include "engine/DateTime.h"
#include "platform/StandIn.h"
#include "platform/time/TimeServer.h"

struct TimeServerSettings {
  std::string Address;  // of a public server; "": this machine
};
DESCRIBE(TimeServerSettings, Address)
static const Table<TimeServerSettings> settings{"settings.json", "timeServer"};

// Answers from within the game's frames with the device's time, which is right unless a scenario says otherwise.
class LocalTimeServer : public TimeServer, public StandIn {
 public:
  LocalTimeServer() : StandIn("time") {
    Recall(this);
    Open();
    Serve().Forget();
  }
  ~LocalTimeServer() override {
    Remember(this);
    close(socket);
  }
  Place Address() const override {
    // Names just the host, so the port stays at its default of 123.
    if (!settings->Address.empty()) return {settings->Address};
    return {"127.0.0.1", port};
  }

  double SecondsAhead = 0;  // of the device's clock

 private:
  static constexpr std::size_t length = 48;

  void Open() {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    auto* plain = reinterpret_cast<sockaddr*>(&place);
    // sin_port is still 0, which lets the system choose a free port; getsockname then reads back
    // which one, for Address to tell.
    if (bind(socket, plain, size) || getsockname(socket, plain, &size))
      Log::Error("LocalTimeServer: {0}", std::strerror(errno));
    port = ntohs(place.sin_port);
  }
  Task<> Serve() {
    for (;;) {
      char question[length];
      sockaddr_in sender{};
      socklen_t size = sizeof sender;
      // The socket doesn't block: with nothing left to read recvfrom returns -1, and the loop ends
      // instead of holding up the frame.
      while (recvfrom(socket, question, sizeof question, 0, reinterpret_cast<sockaddr*>(&sender), &size) >= 0)
        AnswerTo(sender).Forget();
      co_await NextFrame();
    }
  }
  // The sender is taken by value, because Serve writes the next one into its variable while this
  // one waits.
  Task<> AnswerTo(sockaddr_in sender) {
    co_await Seconds(Delay);
    // No packet at all is sent, so the one who asks has to give up by a timeout of his own.
    if (Refuses || !Problem().empty()) co_return;
    auto answer = Say(DeviceClock::UtcNow() + TimeSpan::Seconds(SecondsAhead));
    sendto(socket, answer.data(), answer.size(), 0, reinterpret_cast<sockaddr*>(&sender), sizeof sender);
  }
  // A server's answer, of which only the moment of sending counts: seconds since 1900 and their fraction.
  static std::string Say(DateTime now) {
    auto since = now - DateTime(1900, 1, 1);
    // In units of 1/2^32 of a second: half a second gives 2147483648. The shift comes before the
    // division, which would otherwise cut the fraction to 0.
    auto fraction = (since.ticks % TimeSpan::PerSecond << 32) / TimeSpan::PerSecond;
    std::string answer(length, '\0');
    answer[0] = 0x24;
    auto put = [&](std::size_t at, std::uint32_t number) {
      // Highest byte first, as the network wants it: 0x01020304 is written as 1, 2, 3, 4.
      for (int i = 0; i < 4; ++i) answer[at + i] = char(number >> (24 - 8 * i));
    };
    // Seconds and fraction fill the last eight of the 48 bytes, where NTP has the time of sending.
    put(40, std::uint32_t(since.ticks / TimeSpan::PerSecond));
    put(44, std::uint32_t(fraction));
    return answer;
  }

  int socket = ::socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  int port = 0;
};
DESCRIBE(LocalTimeServer, SecondsAhead)
