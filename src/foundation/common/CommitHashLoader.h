// Which commit this build was made of, as the build has written it beside the program.
#pragma once
#include <string>

class CommitHashLoader {
 public:
  static const std::string& CommitHash();  // "" if it isn't known
};
