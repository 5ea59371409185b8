/*
 * Hands bytes from the caller to a writing thread through a single slot, `next`. Write numbers
 * them and replaces what still waits there; Work takes them out and writes them without holding
 * the lock. If 2 and 3 come while 1 is being written, 2 is skipped and `written` goes from 1 to 3,
 * which also satisfies WaitFor(2).
 */
#include "engine/storage/DiskCopy.h"

#include "engine/storage/DataFolder.h"

void DiskCopy::End() {
  {
    std::lock_guard lock(mutex);
    isEnding = true;
  }
  hasNews.notify_one();
  if (thread.joinable()) thread.join();
  hasWritten.notify_all();
}

int DiskCopy::Write(std::string bytes) {
  int number = 0;
  {
    std::lock_guard lock(mutex);
    number = ++count;
    next = std::move(bytes);
    isWaiting = true;
  }
  hasNews.notify_one();
  if (!thread.joinable()) thread = std::thread([this] { Work(); });
  return number;
}

bool DiskCopy::WaitFor(int number) {
  std::unique_lock lock(mutex);
  hasWritten.wait(lock, [&] { return written >= number || isEnding; });
  return written >= number;
}

std::string DiskCopy::TakeProblem() {
  std::lock_guard lock(mutex);
  return std::exchange(problem, {});
}

void DiskCopy::Work() {
  std::unique_lock lock(mutex);
  for (;;) {
    hasNews.wait(lock, [this] { return isWaiting || isEnding; });
    // Checked instead of `isEnding`, so that bytes still waiting at the end are written first.
    if (!isWaiting) return;
    auto bytes = std::move(next);
    int number = count;
    isWaiting = false;
    lock.unlock();
    std::string error;
    try {
      folder.WriteToDisk(file, bytes);
    } catch (const std::exception& e) {
      error = e.what();
    }
    lock.lock();
    if (error.empty()) written = number;
    problem = std::move(error);
    hasWritten.notify_all();
  }
}
