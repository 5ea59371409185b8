// One question over HTTP and its answer, on a thread of its own.
#pragma once
#include <atomic>

#include "engine/Http.h"

class Transfer {
 public:
  Transfer(const std::string& url, float timeoutSeconds);
  ~Transfer();
  void AddHeader(const char* header);
  void Send(std::string json);         // with the question, which is then a POST
  void SetMethod(const char* method);  // another one
  void Trust(const std::string& certificate);

  void Run();     // until the reply is there
  void Cancel();  // from another thread: Run returns at once
  bool IsCancelled() const { return isCancelled; }

  const float timeout;  // seconds
  HttpReply reply;

 private:
  static std::size_t Receive(char* bytes, std::size_t, std::size_t count, void* transfer);
  void Finish(int result);

  void *easy, *multi;  // libcurl's
  struct curl_slist* headers = nullptr;
  std::string json;
  char error[256] = "";
  bool isTooLong = false;
  std::atomic<bool> isCancelled = false;
};
