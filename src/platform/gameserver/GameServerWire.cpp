// The only source with the player's side of Boost.Beast, which compiles for long.
#define BOOST_DISABLE_ASSERTS  // Beast 1.74 ends the program if a line that is being closed times out
#include "platform/gameserver/GameServerWire.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <thread>

#include "platform/gameserver/GameServerClient.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using Tcp = asio::ip::tcp;
using Error = beast::error_code;
using Plain = beast::tcp_stream;
using Encrypted = beast::ssl_stream<beast::tcp_stream>;

// The resolver and the socket are built on these, so the wire declares them earlier, and they are
// destroyed later.
struct WireThread {  // what the stream needs before it is made
  asio::io_context io{1};
  asio::ssl::context trust{asio::ssl::context::tls_client};
};

// All work on the stream runs on the one thread that Begin starts. Send and Close only post to it,
// so the queue and the flags need no lock. Handlers capture a plain `this`, which holds because
// that thread keeps a reference while it runs them.
template <class Stream> class BeastWire : public GameServerWire,
                                          public std::enable_shared_from_this<BeastWire<Stream>> {
 public:
  BeastWire(const GameServerAddress& address, std::string target, float timeoutSeconds, Ends ends)
      : host(address.Host),
        port(std::to_string(address.Port)),
        certificate(address.Certificate),
        target(std::move(target)),
        patience(int(timeoutSeconds * 1000)),
        ends(std::move(ends)) {}

  void Begin() {  // its thread keeps the wire until the line has ended; what is posted later is dropped
    std::thread([self = this->shared_from_this()] {
      // Comes before run, which would return at once if it had no work.
      self->Resolve();
      self->thread.io.run();
    }).detach();
  }
  void Send(std::string text) override {
    asio::post(thread.io, [this, text = std::move(text)]() mutable {
      waiting.push_back(std::move(text));
      // With more than one waiting, a write is under way and its handler goes on with the rest.
      // Callers wait for opened("") first, as the socket can't take a text before its handshake.
      if (waiting.size() == 1) SendNext();
    });
  }
  void Close() override {
    asio::post(thread.io, [this] {
      if (std::exchange(isClosing, true)) return;
      // An open line is closed politely and then ends, whether that worked or not. One that is
      // still opening has its step cancelled, which leads to Fail. Looking up the name isn't
      // cancelled by this, so its handler asks for isClosing.
      if (isOpen) socket.async_close(websocket::close_code::normal, [this](Error) { End(); });
      else beast::get_lowest_layer(socket).cancel();
    });
  }

 private:
  static websocket::stream<Stream> MakeSocket(WireThread& thread, const std::string& certificate) {
    if constexpr (std::is_same_v<Stream, Plain>) return websocket::stream<Stream>(thread.io);
    else {
      // The stream takes its settings from the context when it is made, so they are set first. A
      // certificate given with the address is added to the system's own authorities.
      thread.trust.set_default_verify_paths();
      if (!certificate.empty()) thread.trust.add_certificate_authority(asio::buffer(certificate));
      thread.trust.set_verify_mode(asio::ssl::verify_peer);
      return websocket::stream<Stream>(thread.io, thread.trust);
    }
  }

  // Each step leads to the next, or to Fail.
  void Resolve() {
    resolver.async_resolve(host, port, [this](Error error, Tcp::resolver::results_type found) {
      if (error || isClosing) return Fail(error);
      auto& connection = beast::get_lowest_layer(socket);
      // This limit covers connecting and encrypting together; Greet then allows as much again for
      // its handshake. With 30 seconds that makes up to 60, besides looking up the name.
      connection.expires_after(patience);
      connection.async_connect(found, [this](Error error, const Tcp::endpoint&) {
        if (error) return Fail(error);
        Error ignored;
        auto& line = beast::get_lowest_layer(socket).socket();
        line.set_option(Tcp::no_delay(true), ignored);  // what is short isn't kept for more
        Encrypt();
      });
    });
  }
  void Encrypt() {
    if constexpr (std::is_same_v<Stream, Plain>) Greet();
    else {
      auto& encrypted = socket.next_layer();
      // Both must be set before the handshake: the certificate has to be made out to this host,
      // and a server with several names picks its certificate by the one it is told.
      encrypted.set_verify_callback(asio::ssl::host_name_verification(host));
      SSL_set_tlsext_host_name(encrypted.native_handle(), host.c_str());
      encrypted.async_handshake(asio::ssl::stream_base::client, [this](Error error) {
        if (error) Fail(error);
        else Greet();
      });
    }
  }
  void Greet() {
    beast::get_lowest_layer(socket).expires_never();  // the socket has time-outs of its own
    // Pings go out on a quiet line, so one that is idle but alive stays open, while one without
    // any reply ends after about 60 seconds.
    socket.set_option(websocket::stream_base::timeout{patience, std::chrono::seconds(60), true});
    socket.async_handshake(host + ":" + port, target, [this](Error error) {
      if (error || isClosing) return Fail(error);
      isOpen = true;
      ends.opened("");
      Listen();
    });
  }
  void Fail(Error error) {  // the address, and with it the token, is in no error of these libraries
    // opened tells a failure once, and closed isn't called after it. While closing, the error may
    // be none, so the reason is given as a text.
    if (!std::exchange(hasEnded, true)) ends.opened(isClosing ? "closed" : error.message());
    thread.io.stop();  // else it waits for time-outs
  }

  void Listen() {
    socket.async_read(heard, [this](Error error, std::size_t) {
      if (error) return End();
      auto text = beast::buffers_to_string(heard.data());
      // async_read appends to the buffer, so it is emptied for the next text. Reading goes on
      // while closing, but nothing is passed on.
      heard.clear();
      if (!isClosing) ends.received(std::move(text));
      Listen();
    });
  }
  void SendNext() {
    // The text stays in the queue until it is written, because the buffer only points to it. A
    // push_back leaves the other texts of a deque in place.
    socket.async_write(asio::buffer(waiting.front()), [this](Error error, std::size_t) {
      if (error) return End();
      waiting.pop_front();
      if (!waiting.empty()) SendNext();
    });
  }
  void End() {
    // Reading, writing and closing can all come here for the same end; the first one tells it.
    if (std::exchange(hasEnded, true)) return;
    ends.closed();
    beast::get_lowest_layer(socket).close();
    thread.io.stop();
  }

  std::string host, port, certificate, target;
  std::chrono::milliseconds patience;
  Ends ends;
  WireThread thread;
  Tcp::resolver resolver{thread.io};
  websocket::stream<Stream> socket = MakeSocket(thread, certificate);
  beast::flat_buffer heard;
  std::deque<std::string> waiting;
  bool isOpen = false, isClosing = false, hasEnded = false;
};

template <class Stream, class... A> static std::shared_ptr<GameServerWire> Begun(A&&... a) {
  // shared_from_this in Begin needs a shared_ptr that already exists, so the constructor can't
  // start the thread.
  auto wire = std::make_shared<BeastWire<Stream>>(std::forward<A>(a)...);
  wire->Begin();
  return wire;
}
std::shared_ptr<GameServerWire> GameServerWire::Open(const GameServerAddress& address, std::string target,
                                                     float timeoutSeconds, Ends ends) {
  if (address.Scheme == "https") return Begun<Encrypted>(address, std::move(target), timeoutSeconds, std::move(ends));
  return Begun<Plain>(address, std::move(target), timeoutSeconds, std::move(ends));
}
