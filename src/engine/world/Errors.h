// How errors of the game's code are told from each other and written to the log.
#pragma once
#include <stdexcept>
#include <string>

#include "engine/Log.h"

struct Gone : std::runtime_error {  // something was used after its end
  using runtime_error::runtime_error;
};
std::string CaughtError();  // within a catch block: what it says
