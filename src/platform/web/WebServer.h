// A web server on this machine, at a free port, for stand-ins that answer over HTTP.
#pragma once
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
  // "http://127.0.0.1:40123/" and a word that each run draws: others on this machine find the port, but are told
  // nothing there.
  std::string Address() const;

 private:
  class Visit;
  class Inside;
  Task<> SendLateOnes();
  std::unique_ptr<Inside> inside;
};
