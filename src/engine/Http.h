// Requests over HTTP. They run beside the game and end on the main thread.
//
//   auto reply = co_await Http::Get("https://...", 10);
//   if (reply.IsOk()) ...
#pragma once
#include "engine/Task.h"

struct HttpReply {
  HttpReply() {}
  bool IsOk() const { return status >= 200 && status < 300; }
  int status = 0;  // 0: no answer, and `error` says why
  std::string body, error;
};

struct HttpRequest {
  explicit HttpRequest(std::string url) : url(std::move(url)) {}
  std::string method = "GET", url;
  std::string json;                  // the body, if there is one
  std::vector<std::string> headers;  // "Accept: text/plain"
  std::string certificate;           // in PEM: counts here besides those that everybody trusts
  float timeoutSeconds = 30;
};

// The timeouts are seconds of the game, which in a journey pass faster than others.
class Http {
 public:
  static Task<HttpReply> Send(HttpRequest request);
  static Task<HttpReply> Get(std::string url, float timeoutSeconds = 30);
  static Task<HttpReply> GetJson(std::string url, float timeoutSeconds = 30);  // and says that it wants no other answer
  static Task<HttpReply> Post(std::string url, std::string json, float timeoutSeconds = 30);
};

// For a server that is part of this program: as long as one lives, it keeps an answer back on purpose. Journeys, which
// otherwise wait for all answers before their next frame, don't wait for that one.
class HeldAnswer {
 public:
  HeldAnswer();
  HeldAnswer(const HeldAnswer&) = delete;
  ~HeldAnswer();
};
