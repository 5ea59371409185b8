// How errors of the game's code are told from each other and written to the log.
#pragma once
#include <stdexcept>
#include <string>
#include <typeinfo>

struct Gone : std::runtime_error {  // something was used after its end
  using runtime_error::runtime_error;
};
std::string CaughtError();  // within a catch block: what it says
std::string ReadableName(const std::type_info& type);
