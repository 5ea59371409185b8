// A folder for what a process needs only for a while. It isn't there at first, and goes with this object.
#pragma once
#include <string>

class TemporaryFolder {
 public:
  TemporaryFolder();
  ~TemporaryFolder();
  TemporaryFolder(const TemporaryFolder&) = delete;

  const std::string path;
};
