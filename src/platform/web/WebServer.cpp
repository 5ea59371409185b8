/*
 * Serves HTTP with two threads. The port's thread reads a question, calls the answer function and
 * sends the result; each connection is a Visit, kept alive by the handlers that hold it. An answer
 * with a delay is parked in Inside's list, which the mutex guards, and SendLateOnes counts it down
 * in the game's frames. When it is due, or its caller has gone, it is posted back to the port's
 * thread to be sent.
 */
#include "platform/web/WebServer.h"

#include <boost/asio/post.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <mutex>

#include "engine/Base64.h"
#include "engine/Log.h"
#include "engine/RandomBytes.h"
#include "engine/Time.h"
#include "platform/web/LocalPort.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using Tcp = LocalPort::Tcp;

// Drawn at the first call and the same from then on. Both threads may call it: the language lets
// one of them initialize a local static while the other waits.
static const std::string& Word() {
  static const auto word = "/" + ToBase64Url(RandomBytes(16));
  return word;
}

// --- one question and its answer
class WebServer::Visit : public std::enable_shared_from_this<Visit> {
 public:
  Visit(Inside& server, Tcp::socket socket) : server(server), stream(std::move(socket)) {}
  void Listen();
  void Send() {
    stream.expires_after(patience);
    // The handler does nothing but hold the visit until the writing is over. When it lets go, the
    // visit ends and the connection closes.
    http::async_write(stream, response, [self = shared_from_this()](beast::error_code, std::size_t) {});
  }

  // While it waits, from the game's thread:
  bool IsDue() { return (secondsLeft -= Time::Delta()) <= 0; }
  // Looks at one byte without taking it. "Would block" means that the caller is still there and
  // silent; another error, such as the end of the stream, means he has left. Non-blocking, so that
  // the frame doesn't wait.
  bool HasCallerGone() {
    char more;
    beast::error_code error;
    stream.socket().non_blocking(true, error);
    stream.socket().receive(asio::buffer(&more, 1), Tcp::socket::message_peek, error);
    return error && error != asio::error::would_block;
  }
  static void LetGo(std::shared_ptr<Visit> visit) {
    visit->held.reset();
    // Fetched before the visit is moved into the handler. Sending is posted because the stream's
    // work belongs to the port's thread.
    auto thread = visit->stream.get_executor();
    asio::post(thread, [visit = std::move(visit)] { visit->Send(); });
  }

 private:
  void Answer();

  static constexpr std::chrono::seconds patience{10};
  Inside& server;
  beast::tcp_stream stream;
  beast::flat_buffer heard;
  http::request_parser<http::string_body> parser;
  http::response<http::string_body> response;
  float secondsLeft = 0;
  std::optional<HeldAnswer> held;
};

// --- the thread
class WebServer::Inside {
 public:
  explicit Inside(Function<WebServer::Answer(const Question&)> a) : answer(std::move(a)) {
    port.Open([this](Tcp::socket caller) { std::make_shared<Visit>(*this, std::move(caller))->Listen(); });
  }
  // Joins the thread while the mutex, the list and the answer function still exist. The port is
  // declared before them and so destroyed after them, which would be too late.
  ~Inside() { port.Close(); }

  WebServer::Answer AnswerTo(const Question& question) const {
    // An exception that left the thread's function would end the whole program; here it becomes a
    // status 500 with its message as the body.
    try {
      return answer(question);
    } catch (const std::exception& e) {
      return {500, e.what()};
    }
  }

  LocalPort port{0};
  std::mutex mutex;
  std::vector<std::shared_ptr<Visit>> late;  // that are still to be answered

 private:
  Function<WebServer::Answer(const Question&)> answer;
};

void WebServer::Visit::Listen() {
  // 16 MiB. A longer body is a read error, and the visit ends without an answer.
  parser.body_limit(16 << 20);
  stream.expires_after(patience);
  http::async_read(stream, heard, parser, [self = shared_from_this()](beast::error_code error, std::size_t) {
    if (!error) self->Answer();
  });
}

void WebServer::Visit::Answer() {
  auto& request = parser.get();
  std::string path(request.target());
  // Without the word the visit is dropped and the connection closes. With it, the word is cut off:
  // "/word/economy.json" reaches the answer function as "/economy.json".
  if (!path.starts_with(Word() + "/")) return;
  auto answer = server.AnswerTo({std::string(request.method_string()), path.substr(Word().size()), request.body()});
  if (answer.status == NoAnswer) return;
  response.result(unsigned(answer.status));
  response.body() = std::move(answer.body);
  response.keep_alive(false);
  // Sets the length header from the body, so the body has to be in place before.
  response.prepare_payload();
  if (answer.delay <= 0) return Send();
  secondsLeft = answer.delay;
  std::lock_guard lock(server.mutex);  // so that no frame passes before it is in the list
  held.emplace();
  server.late.push_back(shared_from_this());
}

// --- the server
WebServer::WebServer(Function<Answer(const Question&)> answer) {
  try {
    inside = std::make_unique<Inside>(std::move(answer));
    // Not before `inside` exists, as it is used there without a check. If the port can't be
    // opened, `inside` stays empty and Address gives "".
    SendLateOnes().Forget();
  } catch (const std::exception& e) {
    Log::Error("WebServer: {0}", e.what());
  }
}
WebServer::~WebServer() = default;
std::string WebServer::Address() const {
  return inside ? Format("http://127.0.0.1:{0}{1}", inside->port.Number(), Word()) : "";
}

// From within the game's frames, so that all journeys see them at the same moment.
Task<> WebServer::SendLateOnes() {
  // The wait stands in the loop's head, so the lock is released at the end of the body and isn't
  // held between frames.
  for (;; co_await NextFrame()) {
    std::lock_guard lock(inside->mutex);
    // IsDue takes the frame's time off what is left, so it must run once a frame for each visit;
    // that is why it is tested first.
    std::erase_if(inside->late, [](auto& visit) {
      if (!visit->IsDue() && !visit->HasCallerGone()) return false;
      Visit::LetGo(std::move(visit));
      return true;
    });
  }
}
