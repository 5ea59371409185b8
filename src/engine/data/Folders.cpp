#include "engine/data/Folders.h"

const std::filesystem::path& BuiltFolder() {
  static const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  return folder;
}
const std::filesystem::path& ContentFolder() {
  static const auto folder = BuiltFolder() / "content";
  return folder;
}
