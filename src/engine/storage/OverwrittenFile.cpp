/*
 * Opens a file at the first write, keeps it open, and puts the bytes of each write at its start.
 */
#include "engine/storage/OverwrittenFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstring>

OverwrittenFile::~OverwrittenFile() {
  if (opened >= 0) close(opened);
}

void OverwrittenFile::Write(std::string_view bytes) {
  auto fail = [&] {
    throw std::runtime_error("can't write " + path.filename().string() + ": " + std::strerror(errno));
  };
  if (opened < 0) {
    std::filesystem::create_directories(path.parent_path());
    opened = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644);
    if (opened < 0) fail();
  }
  for (std::size_t written = 0; written < bytes.size();) {
    // One call may take only some of the bytes, so the loop goes on behind them; the explicit
    // offset makes every Write begin at 0 again.
    auto count = pwrite(opened, bytes.data() + written, bytes.size() - written, off_t(written));
    if (count <= 0) fail();
    written += std::size_t(count);
  }
}
