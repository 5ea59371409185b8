// The folder on the device that the game has to itself. Each file in it is written whole or not at all.
#pragma once
#include <atomic>
#include <filesystem>
#include <string_view>

class DataFolder {
 public:
  explicit DataFolder(std::filesystem::path path) : path(std::move(path)) {}
  std::filesystem::path operator/(std::string_view name) const { return path / name; }

  // Whoever reads the file, even after the process was killed in here, finds the old or the new bytes. Fails if they
  // can't be written. A power cut soon afterwards can still leave an empty file.
  void Write(const std::filesystem::path& file, std::string_view bytes) const;
  // The same, and returns when the bytes are on the disk for certain. That takes longer than a frame.
  void WriteToDisk(const std::filesystem::path& file, std::string_view bytes) const;

  void Close() { isClosed = true; }  // nothing in it changes any more, as if the process had been killed
  bool IsClosed() const { return isClosed; }

 private:
  std::filesystem::path path;
  std::atomic<bool> isClosed = false;
};
