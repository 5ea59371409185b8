/*
 * Replaces files by writing the bytes under a temporary name and renaming that over the old file.
 * Write stops there, while WriteToDisk also syncs the bytes before the rename and the folder after
 * it. Each has its own temporary name, and both do nothing once the folder is closed.
 */
#include "engine/storage/DataFolder.h"

#include <fcntl.h>
#include <unistd.h>

#include <fstream>

static void WriteAll(const std::filesystem::path& file, std::string_view bytes) {
  std::ofstream out(file, std::ios::binary);
  out.write(bytes.data(), std::streamsize(bytes.size()));
  // Closing flushes what is still buffered, so a full disk may show only now; the check has to
  // come after it.
  out.close();
  if (!out) throw std::runtime_error("can't write " + file.filename().string());
}

static void Sync(const std::filesystem::path& place) {  // a file's bytes, or a folder's names
  int opened = open(place.c_str(), O_RDONLY | O_CLOEXEC);
  bool isOnDisk = opened >= 0 && fsync(opened) == 0;
  if (opened >= 0) close(opened);
  if (!isOnDisk) throw std::runtime_error("can't bring to the disk: " + place.filename().string());
}

// Only a finished file gets its name.
void DataFolder::Write(const std::filesystem::path& file, std::string_view bytes) const {
  if (isClosed) return;
  std::filesystem::create_directories(path);
  std::filesystem::create_directories(file.parent_path());
  auto unfinished = path / "unfinished";
  WriteAll(unfinished, bytes);
  std::filesystem::rename(unfinished, file);
}

void DataFolder::WriteToDisk(const std::filesystem::path& file, std::string_view bytes) const {
  if (isClosed) return;
  std::filesystem::create_directories(path);
  auto unfinished = path / "unfinished-on-disk";  // the other may be written at the same time
  WriteAll(unfinished, bytes);
  // Before the rename, or the new name could reach the disk ahead of its bytes.
  Sync(unfinished);
  // Syncing can take long, and the folder may have been closed meanwhile.
  if (isClosed) return;
  std::filesystem::rename(unfinished, file);
  Sync(path);
}
