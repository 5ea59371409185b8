// A file that is on the disk for certain, whatever happens to the device. It is written on a thread of its own, for
// that takes longer than a frame. Of what comes meanwhile only the latest is written.
#pragma once
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <string>
#include <thread>

class DataFolder;

class DiskCopy {
 public:
  DiskCopy(const DataFolder& folder, std::filesystem::path file) : folder(folder), file(std::move(file)) {}
  ~DiskCopy() { End(); }
  int Write(std::string bytes);  // returns at once, with the number of this write
  bool WaitFor(int number);      // until that one, or a later one, is on the disk; false if there won't be any
  void End();                    // waits until the latest is on the disk; nothing more comes
  std::string TakeProblem();     // why the last one couldn't be written; "" if it could, or has been told

 private:
  void Work();

  const DataFolder& folder;
  const std::filesystem::path file;
  std::mutex mutex;  // of all below
  std::condition_variable hasNews, hasWritten;
  std::string next, problem;
  int count = 0, written = 0;                // writes that were asked for; the last of them that is on the disk
  bool isWaiting = false, isEnding = false;  // `next` waits; nothing more comes
  std::thread thread;                        // begins with the first write
};
