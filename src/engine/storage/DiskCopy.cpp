#include "engine/storage/DiskCopy.h"

#include "engine/storage/DataFolder.h"

DiskCopy::~DiskCopy() {
  {
    std::lock_guard lock(mutex);
    isEnding = true;
  }
  hasNews.notify_one();
  if (thread.joinable()) thread.join();
}

void DiskCopy::Write(std::string bytes) {
  {
    std::lock_guard lock(mutex);
    next = std::move(bytes);
    isWaiting = true;
  }
  hasNews.notify_one();
  if (!thread.joinable()) thread = std::thread([this] { Work(); });
}

std::string DiskCopy::TakeProblem() {
  std::lock_guard lock(mutex);
  return std::exchange(problem, {});
}

void DiskCopy::Work() {
  std::unique_lock lock(mutex);
  for (;;) {
    hasNews.wait(lock, [this] { return isWaiting || isEnding; });
    if (!isWaiting) return;
    auto bytes = std::move(next);
    isWaiting = false;
    lock.unlock();
    std::string error;
    try {
      folder.WriteToDisk(file, bytes);
    } catch (const std::exception& e) {
      error = e.what();
    }
    lock.lock();
    problem = std::move(error);
  }
}
