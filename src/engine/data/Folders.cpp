/*
 * Finds the folders once, from the path Linux gives for the running program, and reads whole
 * files.
 */
#include "engine/data/Folders.h"

#include <fstream>

const std::filesystem::path& BuiltFolder() {
  static const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  return folder;
}
const std::filesystem::path& ContentFolder() {
  static const auto folder = BuiltFolder() / "content";
  return folder;
}

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
  std::error_code error;
  // With an error code, a missing file gives none instead of throwing.
  auto size = std::filesystem::file_size(path, error);
  std::ifstream file(path, std::ios::binary);
  if (error || !file) return {};
  std::string bytes(size, '\0');
  file.read(bytes.data(), std::streamsize(size));
  // Cuts the text to what was really read.
  bytes.resize(std::size_t(file.gcount()));
  return bytes;
}
