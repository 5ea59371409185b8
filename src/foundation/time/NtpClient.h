// Asks a server for the time and keeps a clock by its last answer. The device's uptime moves that clock on, so neither
// slow frames nor a change of the device's clock touch it.
#pragma once
#include "engine/Component.h"
#include "engine/Datagram.h"
#include "engine/DateTime.h"

class NtpClient : public Component {
 public:
  std::string NtpServer;      // another one than content/settings.json names
  Event<> OnTimeInitialized;  // the first answer since the last reset has come

  DateTime UtcNow() const;  // only after an answer
  bool IsTimeInitialized() const { return isTimeInitialized; }
  bool IsAsking() const { return udpClient != nullptr; }
  void Reset();  // gives up the question that is under way

  // One question, without another try. Ends when its answer has been taken or after so many seconds of real time; an
  // answer that comes a little later is taken, too. Errors are logged and leave the clock as it was.
  Task<> RequestAsync(double timeoutSeconds);
  void ProcessTimeData(std::string_view answer);  // fails if it doesn't tell the time

 private:
  struct Answer {
    bool hasCome = false;
    std::string bytes;
  };
  void OnDestroyed() override { Reset(); }
  Task<> Listen(std::shared_ptr<DatagramSocket> socket);
  static Task<Answer> SendNtpRequestAsync(std::shared_ptr<DatagramSocket> socket, std::string server, int port);

  bool isTimeInitialized = false;
  DateTime ntpDate;
  double updateTime = 0;                      // uptime at which it was right
  std::shared_ptr<DatagramSocket> udpClient;  // of the latest question
};
