#include "engine/storage/DataFolder.h"

#include <fstream>

// Only a finished file gets its name. It isn't forced onto the disk: that would cost frames, and file systems write the
// bytes before they let a rename replace an older file.
void DataFolder::Write(const std::filesystem::path& file, std::string_view bytes) const {
  if (isClosed) return;
  std::filesystem::create_directories(path);
  std::filesystem::create_directories(file.parent_path());
  auto unfinished = path / "unfinished";
  std::ofstream out(unfinished, std::ios::binary);
  out.write(bytes.data(), std::streamsize(bytes.size()));
  out.close();
  if (!out) throw std::runtime_error("can't write " + file.filename().string());
  std::filesystem::rename(unfinished, file);
}
