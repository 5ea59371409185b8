// Only this source and web/WebServer.cpp have the server's side of Boost.Beast, which compiles for long.
#include "platform/gameserver/local/Door.h"

#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>

#include "platform/web/LocalPort.h"

namespace gameserver {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using Tcp = asio::ip::tcp;
using Error = beast::error_code;

static constexpr std::size_t longestBody = 256 << 10, longestMessage = 4 << 10;

// --- one open socket

class SocketVisit : public std::enable_shared_from_this<SocketVisit> {
 public:
  SocketVisit(Host& host, beast::tcp_stream connection) : host(host), stream(std::move(connection)) {}
  // After a failed read nothing holds the visit any more, and the host learns of it here.
  ~SocketVisit() { End(); }

  void Begin(const http::request<http::string_body>& request) {
    websocket::stream_base::timeout patience{std::chrono::seconds(10), std::chrono::seconds(25), true};  // with pings
    stream.set_option(patience);
    stream.read_message_max(longestMessage);
    // Each pending operation holds `self`, which keeps the visit alive. The address is copied
    // because the request belongs to the CallVisit, which may be gone before the handshake ends.
    stream.async_accept(request, [self = shared_from_this(), address = std::string(request.target())](Error error) {
      if (error) return;
      // The host may keep this function for as long as the socket is open. A strong pointer in it
      // would keep the visit alive too, and the destructor couldn't run to close it.
      std::weak_ptr<SocketVisit> weak = self;
      self->number = self->host.Open(address, [weak](std::string text) {
        if (auto visit = weak.lock()) visit->Send(std::move(text));
      });
      if (self->number) self->Listen();
    });
  }

 private:
  void Listen() {
    stream.async_read(heard, [self = shared_from_this()](Error error, std::size_t) {
      if (error) return;
      auto text = beast::buffers_to_string(self->heard.data());
      // Otherwise the next message would be appended to this one.
      self->heard.clear();
      if (self->stream.got_text() && self->host.Hear(self->number, text)) self->Listen();
      else {
        self->End();
        self->stream.async_close(websocket::close_code::none, [self](Error) {});
      }
    });
  }
  void End() {
    // Set to 0 before the host is called, so a later End, as from the destructor, doesn't close it
    // again.
    if (number) host.Close(std::exchange(number, 0));
  }
  void Send(std::string text) {
    auto& context = static_cast<asio::io_context&>(stream.get_executor().context());
    if (context.stopped()) return;  // the others leave as the door closes, too
    waiting.push_back(std::move(text));
    // Beast allows one write at a time. If one is running, its handler goes on to this text.
    if (waiting.size() == 1) SendNext();
  }
  void SendNext() {
    stream.text(true);
    // The text stays at the front until it is written, since the buffer only points to it. After
    // an error it stays for good, so Send starts no further write.
    stream.async_write(asio::buffer(waiting.front()), [self = shared_from_this()](Error error, std::size_t) {
      if (error) return;
      self->waiting.pop_front();
      if (!self->waiting.empty()) self->SendNext();
    });
  }

  Host& host;
  websocket::stream<beast::tcp_stream> stream;
  beast::flat_buffer heard;
  std::deque<std::string> waiting;  // the first is being sent
  int number = 0;
};

// --- one connection for calls, as many as the caller likes

class CallVisit : public std::enable_shared_from_this<CallVisit> {
 public:
  CallVisit(Host& host, Tcp::socket socket) : host(host), stream(std::move(socket)) {}

  void Listen() {
    // A parser reads one request only. `heard` is kept, since it may already hold the start of the
    // next one.
    parser.emplace();
    parser->body_limit(longestBody);
    stream.expires_after(std::chrono::minutes(5));
    http::async_read(stream, heard, *parser, [self = shared_from_this()](Error error, std::size_t) {
      // The rest of the body is unread, so the connection can't go on to another request.
      if (error == http::error::body_limit)
        self->Say({400, R"({"code":3,"message":"http: request body too large"})"}, false);
      else if (!error) self->Answer(self->parser->get());
    });
  }

 private:
  void Answer(const http::request<http::string_body>& request) {
    std::string address(request.target());
    if (websocket::is_upgrade(request)) {
      // Asked before the handshake, while an HTTP status can still be given.
      if (!host.Welcomes(address)) return Say({401, "Missing or invalid token"}, false);
      stream.expires_never();  // the socket has its own patience
      std::make_shared<SocketVisit>(host, std::move(stream))->Begin(request);
      return;
    }
    Say(host.Reply({std::string(request.method_string()), std::move(address),
                    std::string(request[http::field::authorization]), request.body()}),
        request.keep_alive());
  }
  void Say(gameserver::Answer answer, bool isGoingOn) {
    // Kept in a member because the write goes on after this function returns.
    response = {http::status(answer.status), 11, std::move(answer.body)};
    response.set(http::field::content_type, "application/json");
    response.keep_alive(isGoingOn);
    response.prepare_payload();
    http::async_write(stream, response, [self = shared_from_this(), isGoingOn](Error error, std::size_t) {
      // Without another Listen nothing holds the visit, and the connection ends with it.
      if (!error && isGoingOn) self->Listen();
    });
  }

  Host& host;
  beast::tcp_stream stream;
  beast::flat_buffer heard;
  std::optional<http::request_parser<http::string_body>> parser;
  http::response<http::string_body> response;
};

// --- the door

Door::Door(Host& host, int port) : inside(std::make_unique<LocalPort>(port)), port(inside->Number()) {
  // The visit is held by its own pending operations alone. `host` is taken by reference and must
  // outlive them.
  inside->Open(
      [&host](LocalPort::Tcp::socket caller) { std::make_shared<CallVisit>(host, std::move(caller))->Listen(); });
}
// Stands here because deleting the LocalPort needs its complete type.
Door::~Door() = default;

}  // namespace gameserver
