/*
 * Sends requests through Http to a small server that runs on a thread of its own. The path in the
 * first line of a question decides what comes back: an echo, a redirection, a 404, an endless body
 * or silence. Tests ask from the main thread, let World::WaitBeside wait for the request, and run
 * a frame before they read the reply.
 */
#include <arpa/inet.h>
#include <sys/socket.h>

#include <atomic>
#include <thread>

#include "engine/Http.h"
#include "engine/Test.h"
#include "engine/world/World.h"

class LocalServer {  // answers one question after another, on this machine only
 public:
  explicit LocalServer(in_addr_t place = INADDR_LOOPBACK) {
    setenv("http_proxy", "http://127.0.0.1:1", true);  // isn't asked for what is on this machine
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(place)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener, 8);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    // The low byte of the address is its last number: INADDR_LOOPBACK + 1 gives 127.0.0.2.
    url = Format("http://127.0.0.{0}:{1}", place & 0xff, ntohs(address.sin_port));
    thread = std::thread([this] { Serve(); });
  }
  // The order matters: isEnding stops an endless answer, shutdown makes the waiting accept fail so
  // that Serve() returns, and the listener is closed after the join because the thread uses it
  // until then. A silent question holds up the join until its caller hangs up.
  ~LocalServer() {
    isEnding = true;
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
  }
  std::string url;

 private:
  void Serve() {
    for (int caller; (caller = accept(listener, nullptr, nullptr)) >= 0; close(caller)) Answer(caller);
  }
  static std::string Receive(int caller) {  // all of it: a test's question is short
    std::string question;
    char bytes[4096];
    // Whole means that the empty line has come, and after it as many bytes as Content-Length says.
    // Without that header length is npos, which isn't below head, so no body is awaited.
    auto isWhole = [&] {
      auto head = question.find("\r\n\r\n");
      auto length = question.find("Content-Length: ");
      return head != question.npos &&
             question.size() >= head + 4 + (length < head ? std::stoul(question.substr(length + 16)) : 0);
    };
    while (!isWhole()) {
      auto count = recv(caller, bytes, sizeof bytes, 0);
      if (count <= 0) break;
      question.append(bytes, std::size_t(count));
    }
    return question;
  }
  void Answer(int caller) {
    auto question = Receive(caller);
    if (question.empty()) return;  // the caller has given up already
    // Looks in the first line only, so a path named in a body doesn't count.
    auto asks = [&](const char* path) { return question.find(path) < question.find('\n'); };
    // Without MSG_NOSIGNAL a caller who has hung up would end the whole program by SIGPIPE; so it
    // just gives false.
    auto say = [&](const std::string& text) { return send(caller, text.data(), text.size(), MSG_NOSIGNAL) > 0; };
    if (asks("/silent")) {
      char none;
      recv(caller, &none, 1, 0);  // until the caller gives up
    } else if (asks("/endless")) {
      const std::string much(1 << 20, 'x');
      for (say("HTTP/1.1 200 OK\r\n\r\n"); say(much) && !isEnding;)
        ;
    } else if (asks("/moved?")) {
      // From "/moved?/here HTTP/1.1" this takes what lies between the question mark and the next
      // blank.
      auto place = question.substr(question.find('?') + 1);
      say("HTTP/1.1 302 Found\r\nLocation: " + place.substr(0, place.find(' ')) +
          "\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
    } else if (asks("/missing")) {
      say("HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\nnothing");
    } else {
      // The mark at the end tells an echo of nothing from no answer at all.
      say("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + question.substr(question.find("\r\n\r\n") + 4) + "!");
    }
  }
  int listener = socket(AF_INET, SOCK_STREAM, 0);
  std::atomic<bool> isEnding = false;
  std::thread thread;
};

struct HttpTest : testing::Test {
  LocalServer server;
  TestWorld world;
  HttpReply Wait(Task<HttpReply> question) {
    EXPECT_TRUE(World::WaitBeside(20));
    world.Frames();
    return question.Result();
  }
};

TEST_F(HttpTest, AnswersOnTheMainThread) {
  auto here = Http::Get(server.url + "/here");
  EXPECT_FALSE(here.IsDone());
  EXPECT_EQ(Wait(here).body, "!");
  EXPECT_EQ(Wait(Http::Post(server.url + "/echo", R"({"level":7})")).body, R"({"level":7}!)");
  EXPECT_EQ(Wait(Http::Get(server.url + "/moved?/here")).status, 200);
  auto missing = Wait(Http::Get(server.url + "/missing"));
  EXPECT_EQ(missing.status, 404);
  EXPECT_EQ(missing.body, "nothing");
  EXPECT_FALSE(missing.IsOk());
}

TEST_F(HttpTest, SaysWhyThereIsNoAnswer) {
  LocalServer other(INADDR_LOOPBACK + 1);  // as if on another machine
  const struct {
    std::string url;
    float timeout;
    const char* error;
  } cases[] = {
      {server.url + "/silent", 0.05f, "timed out"},
      {server.url + "/endless", 20, "too long"},
      {"http://127.0.0.1:1/", 20, "connect"},
      {"", 20, "URL"},
      {"file:///etc/passwd", 20, "rotocol"},
      {server.url + "/moved?file:///etc/passwd", 20, "rotocol"},
      {other.url, 20, "rotocol"},
      {server.url + "/moved?" + other.url, 20, "aborted"},
      {"http://127.0.0.1:1@127.0.0.2:1/", 20, "rotocol"},
  };
  for (auto& c : cases) {
    auto reply = Wait(Http::Get(c.url, c.timeout));
    EXPECT_EQ(reply.status, 0) << c.url;
    EXPECT_EQ(reply.body, "") << c.url;
    EXPECT_NE(reply.error.find(c.error), std::string::npos) << c.url << ": " << reply.error;
  }
}

static Task<> AskAndTell(std::string url) {
  auto reply = co_await Http::Get(url, 60);
  Log::Info("answered with {0}", reply.status);
}
TEST_F(HttpTest, EndsWithTheGame) {
  AskAndTell(server.url + "/silent").Forget();
  // The silent question may last 60 seconds, so a restart within one second shows that it was cut
  // off and not waited for.
  auto before = std::chrono::steady_clock::now();
  world.Restart();
  EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(1));
  EXPECT_EQ(World::CountBeside(), 0);
  world.Frames(2);
  EXPECT_EQ(world.Log(), "") << "whoever asked has ended too";
}
