// A web server on this machine, at a free port, for stand-ins that answer over HTTP.
#pragma once
#include <atomic>
#include <mutex>
#include <thread>

#include "engine/Function.h"
#include "engine/Http.h"

class WebServer : public Entity {
 public:
  static constexpr int NoAnswer = 0;  // as a status: the connection is closed without a word
  struct Answer {
    int status = 200;
    std::string body;
    float delay = 0;  // seconds of the game until it is sent; others are answered meanwhile
  };
  struct Question {
    std::string method, path, body;  // the path is what stands behind the address: "/economy.json"
  };
  // Called on a thread of its own for each question. It should read nothing that the game changes: put that into the
  // path that the game asks for. If it fails the status is 500.
  explicit WebServer(Function<Answer(const Question&)> answer);
  ~WebServer() override;
  std::string Address() const { return address; }  // "http://127.0.0.1:40123"

 private:
  class Reply;
  void Serve();
  Answer AnswerTo(const Question& question) const;
  void Hear(int caller);
  Task<> SendLateOnes();

  Function<Answer(const Question&)> answer;
  std::string address;
  int listener = -1;
  std::atomic<bool> isEnding = false;
  std::mutex mutex;
  std::vector<std::unique_ptr<Reply>> late;  // that are still to be sent
  std::thread thread;
};
