// Values that are set on a server for all players: opening levels, switches, what an event pays.
#pragma once
#include "engine/DateTime.h"
#include "engine/Service.h"

class RemoteConfig : public Entity {
 public:
  static inline Service<RemoteConfig> Instance;

  enum class Outcome { Success, Invalid, Throttled, Failed };
  struct Report {
    Report() {}
    Outcome outcome = Outcome::Failed;
    DateTime time;  // of the answer; when throttled, the moment from which the server answers again
  };
  enum class Source { BuiltIn, Server };

  // Brings the latest values, which count once they are activated: nothing changes in the middle of a game. Fails if
  // there is no answer in time.
  virtual Task<Report> Fetch(float timeoutSeconds) = 0;
  virtual void Activate() = 0;

  // What was activated last, also in an earlier run. Unknown keys are "", false and 0.
  virtual std::string Text(std::string_view key) const = 0;
  virtual Source SourceOf(std::string_view key) const = 0;
  bool Switch(std::string_view key) const;    // fails if the value is neither on nor off
  double Number(std::string_view key) const;  // fails if it is no number
};
