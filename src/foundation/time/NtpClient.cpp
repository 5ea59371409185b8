/*
 * Sends a question over UDP, reads the server's time from the answer and notes at which uptime it
 * came. RequestAsync opens a socket and starts Listen, which waits for SendNtpRequestAsync and
 * passes the bytes to ProcessTimeData. RequestAsync may stop waiting earlier than Listen does, so
 * a late answer still sets the clock. udpClient marks the latest question; Reset closes it and
 * lets the next answer raise OnTimeInitialized again.
 */
#include "foundation/time/NtpClient.h"

#include "platform/time/TimeServer.h"

DESCRIBE(NtpClient, NtpServer, isTimeInitialized)

static constexpr std::size_t NtpBufferSize = 48;
static constexpr char NtpHeader = 0x23;  // a client that speaks version 4

DateTime NtpClient::UtcNow() const {
  // An answer of 12:00:00 taken at uptime 100 gives 12:00:30 at uptime 130.
  auto now = ntpDate + TimeSpan::Seconds(DeviceClock::Uptime() - updateTime);
  return DateTime::FromTicks(now.Ticks(), DateTime::Kind::Utc);
}

void NtpClient::Reset() {
  isTimeInitialized = false;
  if (!udpClient) return;
  Log::Info("DISPOSING UDP CLIENT");
  // The field is emptied before the socket is closed, so IsAsking is already false by then.
  std::exchange(udpClient, {})->Close();
}

Task<> NtpClient::RequestAsync(double timeoutSeconds) {
  // Each question has a socket of its own: when an older one ends, it closes no newer one's.
  std::shared_ptr<DatagramSocket> socket;
  try {
    socket = std::make_shared<DatagramSocket>();
  } catch (const std::exception& e) {
    Log::Error("NTP: Cannot open UDP port: {0}", e.what());
    co_return;
  }
  udpClient = socket;
  const double end = Time::Real() + timeoutSeconds;
  // Listen has its own, longer limit and isn't stopped when the loop below gives up.
  auto answer = Listen(socket);
  while (!answer.IsDone() && Time::Real() < end) co_await NextFrame();
  if (!answer.IsDone()) Log::Info("NTP Timeout.");
}

Task<> NtpClient::Listen(std::shared_ptr<DatagramSocket> socket) {
  static constexpr double patience = 10;  // seconds
  auto server = TimeServer::Instance->Address();
  if (!NtpServer.empty()) server = {NtpServer};

  const double end = Time::Real() + patience;
  auto request = SendNtpRequestAsync(socket, server.host, server.port);
  while (!request.IsDone() && Time::Real() < end) co_await NextFrame();
  if (request.IsDone() && request.Result().hasCome) {
    try {
      ProcessTimeData(request.Result().bytes);
    } catch (const std::exception& e) {
      Log::Warning("Cannot get time via NTP: {0}", e.what());
    }
  }
  socket->Close();
  // A newer question may have put its own socket here meanwhile; that one has to stay.
  if (udpClient == socket) udpClient.reset();
}

Task<NtpClient::Answer> NtpClient::SendNtpRequestAsync(std::shared_ptr<DatagramSocket> socket, std::string server,
                                                       int port) {
  std::string question(NtpBufferSize, '\0');
  question[0] = NtpHeader;
  Answer answer;
  try {
    answer.bytes = co_await socket->Ask(server, port, question);
    answer.hasCome = true;
  } catch (const DatagramSocketClosed& e) {
    Log::Warning("NTP request error ({0}): {1}", "DatagramSocketClosed", e.what());
  } catch (const std::exception& e) {
    Log::Warning("NTP request error: {0}", e.what());
    Log::Warning("Cannot get time via NTP: {0}", e.what());
  }
  co_return answer;
}

static std::uint32_t NumberAt(std::string_view bytes, std::size_t at) {
  std::uint32_t number = 0;
  // The highest byte comes first: 0, 0, 1, 2 give 258. Without the cast a byte from 128 up could
  // count as negative and spoil the higher bits.
  for (auto byte : bytes.substr(at, 4)) number = number << 8 | std::uint8_t(byte);
  return number;
}

// Servers count seconds since 1900, and from 0 again since February 2036: small numbers lie after that.
static DateTime MomentOf(std::uint32_t seconds, std::uint32_t fraction) {
  constexpr double round = 4294967296;
  // 3913056000 is in the upper half and means 2024-01-01; 100 is in the lower one, gets 4294967296
  // added and falls in February 2036.
  bool isSecondRound = seconds < 1u << 31;
  return DateTime(1900, 1, 1) + TimeSpan::Seconds(seconds + (isSecondRound ? round : 0) + fraction / 4294967295.0);
}

void NtpClient::ProcessTimeData(std::string_view answer) {
  if (answer.size() < NtpBufferSize) throw std::runtime_error("the answer is too short");
  constexpr std::size_t secondsAt = 40, fractionAt = 44;  // of the moment when the server sent it
  static const DateTime oldest(2025, 1, 1);               // there was no such game before
  auto seconds = NumberAt(answer, secondsAt);
  auto told = MomentOf(seconds, NumberAt(answer, fractionAt));
  // 0 and the highest number need tests of their own, as MomentOf puts both in 2036, well after
  // `oldest`. All checks come before the fields are written, so a refused answer leaves the clock
  // as it was.
  if (told < oldest || seconds == 0 || seconds == ~0u)
    throw std::runtime_error("the server doesn't know the time itself");
  ntpDate = told;
  updateTime = DeviceClock::Uptime();
  Log::Info("NTP: Received network time: {0}", ntpDate.ToText());
  // The clock is set before the event, because its handlers may read UtcNow at once.
  if (!std::exchange(isTimeInitialized, true)) OnTimeInitialized.Raise();
}
