#include "platform/web/WebServer.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/Log.h"
#include "engine/Time.h"

WebServer::WebServer(Function<Answer(const Question&)> answer) : answer(std::move(answer)) {
  listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);  // nobody else's to ask
  socklen_t size = sizeof place;
  auto* plain = reinterpret_cast<sockaddr*>(&place);
  if (listener < 0 || bind(listener, plain, size) || listen(listener, 16) || getsockname(listener, plain, &size)) {
    Log::Error("WebServer: {0}", std::strerror(errno));
    return;
  }
  address = Format("http://127.0.0.1:{0}", ntohs(place.sin_port));
  thread = std::thread([this] { Serve(); });
  SendLateOnes().Forget();
}

WebServer::~WebServer() {
  isEnding = true;
  if (listener >= 0) shutdown(listener, SHUT_RDWR);
  if (thread.joinable()) thread.join();
  if (listener >= 0) close(listener);
}

void WebServer::Serve() {
  while (!isEnding) {
    int caller = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
    if (caller >= 0) Hear(caller);
  }
}

// --- one question
class WebServer::Reply {
 public:
  explicit Reply(int caller) : caller(caller) {}
  Reply(const Reply&) = delete;
  ~Reply() { close(caller); }

  void Send() const {
    for (std::size_t sent = 0; sent < text.size();) {
      auto count = send(caller, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
      if (count <= 0) return;
      sent += std::size_t(count);
    }
  }
  bool HasCallerGone() const {
    char more;
    return recv(caller, &more, 1, MSG_PEEK | MSG_DONTWAIT) == 0;
  }

  std::string text;  // "": the connection is closed without a word
  float secondsLeft = 0;
  std::optional<HeldAnswer> held;

 private:
  int caller;
};

static constexpr std::string_view headEnd = "\r\n\r\n";

static std::size_t BodySize(std::string head) {
  for (char& c : head) c = char(std::tolower(static_cast<unsigned char>(c)));
  constexpr std::string_view name = "\r\ncontent-length:";
  auto at = head.find(name);
  return at == head.npos ? 0 : std::strtoul(&head[at + name.size()], nullptr, 10);
}

static WebServer::Question ReadQuestion(int caller) {  // without a path if it doesn't come whole
  std::string text;
  auto isWhole = [&] {
    auto end = text.find(headEnd);
    return end != text.npos && text.size() >= end + headEnd.size() + BodySize(text.substr(0, end));
  };
  while (!isWhole()) {
    char bytes[4096];
    auto count = recv(caller, bytes, sizeof bytes, 0);
    if (count <= 0) return {};
    text.append(bytes, std::size_t(count));
  }
  auto path = text.find(' ') + 1;
  return {text.substr(0, path - 1), text.substr(path, text.find(' ', path) - path),
          text.substr(text.find(headEnd) + headEnd.size())};
}

WebServer::Answer WebServer::AnswerTo(const Question& question) const {
  try {
    return answer(question);
  } catch (const std::exception& e) {
    return {500, e.what()};
  }
}

void WebServer::Hear(int caller) {
  const timeval patience{1, 0};  // one who neither speaks nor listens must not keep the others waiting
  setsockopt(caller, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  setsockopt(caller, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
  auto question = ReadQuestion(caller);
  auto reply = std::make_unique<Reply>(caller);
  if (question.path.empty()) return;
  auto answer = AnswerTo(question);
  if (answer.status != NoAnswer)
    reply->text = Format("HTTP/1.1 {0} -\r\nContent-Length: {1}\r\nConnection: close\r\n\r\n", answer.status,
                         answer.body.size()) +
                  answer.body;
  reply->secondsLeft = answer.delay;
  if (answer.delay <= 0) return reply->Send();
  std::lock_guard lock(mutex);  // so that no frame passes before it is in the list
  reply->held.emplace();
  late.push_back(std::move(reply));
}

// From within the game's frames, so that all journeys see them at the same moment.
Task<> WebServer::SendLateOnes() {
  for (;; co_await NextFrame()) {
    std::lock_guard lock(mutex);
    std::erase_if(late, [](auto& reply) {
      reply->secondsLeft -= Time::Delta();
      if (reply->secondsLeft <= 0) reply->Send();
      return reply->secondsLeft <= 0 || reply->HasCallerGone();
    });
  }
}
