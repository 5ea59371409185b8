#include "engine/storage/TemporaryFolder.h"

#include <unistd.h>

#include <filesystem>

#include "engine/Log.h"

static std::string NewPath() {
  static int count = 0;
  return std::filesystem::temp_directory_path() / Format("tumbix-{0}-{1}", int(getpid()), ++count);
}

TemporaryFolder::TemporaryFolder() : path(NewPath()) {
  std::filesystem::remove_all(path);  // of a process that had the same number and didn't end well
}
TemporaryFolder::~TemporaryFolder() {
  std::error_code ignored;  // what can't be removed lies among temporary files
  std::filesystem::remove_all(path, ignored);
}
