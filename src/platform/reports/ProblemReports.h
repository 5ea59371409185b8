// Takes what players report about problems, for those who help them.
#pragma once
#include "engine/Service.h"

struct ProblemReport {
  ProblemReport() {}
  std::string address;  // that the answer goes to
  std::string text;
  std::string picture;  // of the game, as a PNG file; "" if there is none
  std::string version, player, language;
  int level = 0;  // the last one won
};

class ProblemReports : public Entity {
 public:
  static inline Service<ProblemReports> Instance;
  virtual Task<> Send(ProblemReport report) = 0;  // fails if it can't be sent
};
