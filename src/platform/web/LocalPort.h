// Waits at a port of this machine, on a thread of its own, and hands over who connects. Only sources include this:
// Boost.Asio compiles for long.
#pragma once
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <thread>

#include "engine/Function.h"

class LocalPort {
 public:
  using Tcp = boost::asio::ip::tcp;

  explicit LocalPort(int port)  // 0: a free one; fails if it is taken
      : acceptor(context, {boost::asio::ip::address_v4::loopback(), std::uint16_t(port)}) {}
  ~LocalPort() { Close(); }
  int Number() const { return acceptor.local_endpoint().port(); }

  void Open(Function<void(Tcp::socket)> w) {
    welcome = std::move(w);
    Accept();
    thread = std::thread([this] { context.run(); });
  }
  void Close() {  // nobody is answered any more
    context.stop();
    if (thread.joinable()) thread.join();
  }

 private:
  void Accept() {
    acceptor.async_accept([this](boost::system::error_code error, Tcp::socket socket) {
      boost::system::error_code ignored;
      socket.set_option(Tcp::no_delay(true), ignored);  // two short messages don't wait for each other
      if (!error) welcome(std::move(socket));
      Accept();
    });
  }

  Function<void(Tcp::socket)> welcome;
  boost::asio::io_context context{1};
  Tcp::acceptor acceptor;
  std::thread thread;
};
