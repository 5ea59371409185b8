#include "platform/web/WebServer.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

#include "engine/Log.h"

WebServer::WebServer(Function<Answer(std::string path)> answer) : answer(std::move(answer)) {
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
}

WebServer::~WebServer() {
  isEnding = true;
  if (listener >= 0) shutdown(listener, SHUT_RDWR);
  if (thread.joinable()) thread.join();
  if (listener >= 0) close(listener);
}

void WebServer::Serve() {
  while (!isEnding) {
    pollfd news{listener, POLLIN, 0};
    if (poll(&news, 1, MillisecondsToNext()) > 0) {
      int caller = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
      if (caller >= 0) Hear(caller);
    }
    SendWhatIsDue();
  }
  for (auto& reply : replies) close(reply.caller);
}

int WebServer::MillisecondsToNext() const {
  if (replies.empty()) return -1;  // until somebody calls
  auto next = std::ranges::min_element(replies, {}, &Reply::due)->due;
  auto left = std::chrono::ceil<std::chrono::milliseconds>(next - Clock::now()).count();
  return int(std::clamp<std::int64_t>(left, 0, 60'000));
}

static std::string ReadQuestion(int caller) {
  std::string question;
  while (question.find("\r\n\r\n") == question.npos) {
    char bytes[4096];
    auto count = recv(caller, bytes, sizeof bytes, 0);
    if (count <= 0) break;
    question.append(bytes, std::size_t(count));
  }
  return question;
}

WebServer::Answer WebServer::AnswerTo(std::string path) const {
  try {
    return answer(std::move(path));
  } catch (const std::exception& e) {
    return {500, e.what()};
  }
}

void WebServer::Hear(int caller) {
  const timeval patience{1, 0};  // one who neither speaks nor listens must not keep the others waiting
  setsockopt(caller, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  setsockopt(caller, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
  auto question = ReadQuestion(caller);
  auto begin = question.find(' ') + 1, end = question.find(' ', begin);
  Reply reply{caller, "", Clock::now()};
  if (end != question.npos) {
    auto answer = AnswerTo(question.substr(begin, end - begin));
    reply.due += std::chrono::milliseconds(std::int64_t(answer.delay * 1000));
    if (answer.status != NoAnswer)
      reply.text = Format("HTTP/1.1 {0} -\r\nContent-Length: {1}\r\nConnection: close\r\n\r\n", answer.status,
                          answer.body.size()) +
                   answer.body;
  }
  replies.push_back(std::move(reply));
}

static void Send(int caller, const std::string& text) {
  for (std::size_t sent = 0; sent < text.size();) {
    auto count = send(caller, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
    if (count <= 0) return;
    sent += std::size_t(count);
  }
}
void WebServer::SendWhatIsDue() {
  std::erase_if(replies, [now = Clock::now()](auto& reply) {
    if (reply.due > now) return false;
    Send(reply.caller, reply.text);
    close(reply.caller);
    return true;
  });
}
