// Writes what the player has into the log at moments that testers look for.
#pragma once
#include <string>

#include "engine/Task.h"

class LoggingManager {
 public:
  static void CreateQALog(std::string methodName, std::string logName);  // who writes it, and "LEVEL WIN" or the like
  static Task<> QaLogWithDelay(std::string methodName, std::string logName, float delay);  // in seconds
};
