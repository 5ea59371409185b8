/*
 * Lets a test talk to a server as a plain blocking client, by one HTTP call or over a websocket
 * whose handshake and frames it writes itself. Bytes from the socket gather in `received`; the
 * handshake and Hear take from its front just what they have read to the end, so whatever arrives
 * early stays for the next call.
 */
#include "Visitor.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/Log.h"
#include "engine/storage/Transfer.h"

Reply Ask(const std::string& server, const std::string& method, const std::string& path,
          const std::string& authorization, const std::string& body) {
  Transfer transfer(server + path, 10);
  if (!authorization.empty()) transfer.AddHeader(("Authorization: " + authorization).c_str());
  if (method != "GET") transfer.Send(body);
  transfer.SetMethod(method.c_str());
  transfer.Run();
  return {transfer.reply.status, transfer.reply.body};
}

VisitorSocket::VisitorSocket(int port, const std::string& path) {
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_port = htons(std::uint16_t(port));
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  if (connect(socket, reinterpret_cast<sockaddr*>(&place), sizeof place)) return;
  auto request = Format(
      "GET {0} HTTP/1.1\r\nHost: here\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\n"
      "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n",
      path);
  send(socket, request.data(), request.size(), MSG_NOSIGNAL);
  std::size_t end = 0;
  // Asks for one byte more than is there, so each round waits for news before it looks for the
  // blank line again.
  while ((end = received.find("\r\n\r\n")) == received.npos)
    if (!Receive(received.size() + 1, 5)) return;
  status = std::stoi(received.substr(received.find(' ')));
  received.erase(0, end + 4);
}
VisitorSocket::~VisitorSocket() { close(socket); }

void VisitorSocket::Send(const std::string& text, bool isText) { SendFrame(isText ? 1 : 2, text); }

// Masked with zeros, which leaves the bytes as they are.
void VisitorSocket::SendFrame(int kind, const std::string& bytes) {
  std::string frame{char(0x80 | kind)};
  // A length below 126 fits beside the mask bit. A longer one takes two more bytes, the high one
  // first: 300 becomes 126, 1, 44. So `bytes` must stay below 65536.
  if (bytes.size() < 126) frame += char(0x80 | bytes.size());
  else frame += {char(0x80 | 126), char(bytes.size() >> 8), char(bytes.size())};
  frame += std::string(4, '\0') + bytes;
  send(socket, frame.data(), frame.size(), MSG_NOSIGNAL);
}

bool VisitorSocket::Receive(std::size_t count, double seconds) {
  while (received.size() < count) {
    pollfd news{socket, POLLIN, 0};
    // The time is for each wait, not for the whole count.
    if (poll(&news, 1, int(seconds * 1000)) <= 0) return false;
    char bytes[4096];
    auto length = recv(socket, bytes, sizeof bytes, 0);
    if (length <= 0) return false;
    received.append(bytes, std::size_t(length));
  }
  return true;
}

std::optional<std::string> VisitorSocket::Hear(double seconds) {
  for (;;) {
    if (!Receive(2, seconds)) {
      char none;
      // Receive fails on silence as well as at the end. Peeking tells them apart and takes
      // nothing: 0 is the end, -1 means nothing has come yet.
      bool isOver = recv(socket, &none, 1, MSG_PEEK | MSG_DONTWAIT) == 0;
      return isOver ? std::optional<std::string>("closed") : std::nullopt;
    }
    int kind = received[0] & 15;
    std::size_t length = received[1] & 127, head = 2;
    if (length == 126) {
      head = 4;
      if (!Receive(head, seconds)) return {};
      length = std::size_t(std::uint8_t(received[2])) << 8 | std::uint8_t(received[3]);
    }
    if (!Receive(head + length, seconds)) return {};
    auto text = received.substr(head, length);
    received.erase(0, head + length);
    if (kind == 1) return text;
    if (kind == 8) return "closed";
    // A ping is answered with its own bytes, and the wait for a text begins anew.
    if (kind == 9) SendFrame(10, text);
  }
}
