// A file that is overwritten where it lies. That takes microseconds, however busy the disk is: a new name could wait
// for it. Whoever is killed meanwhile leaves half of the new bytes, and behind shorter ones stand those of before.
#pragma once
#include <filesystem>
#include <string_view>

class OverwrittenFile {
 public:
  explicit OverwrittenFile(std::filesystem::path path) : path(std::move(path)) {}
  ~OverwrittenFile();
  OverwrittenFile(const OverwrittenFile&) = delete;
  void Write(std::string_view bytes);  // fails if there is no room

  const std::filesystem::path path;

 private:
  int opened = -1;  // from the first write on
};
