// All stored values of the game: in memory, and in two files of the data folder. One has every change at the end of its
// frame, so that nothing is lost with the process. The other follows as fast as the disk takes it, so that a power cut
// or a damaged file costs a moment at most. Each has a checksum and a number: the newest whole one counts.
#pragma once
#include <string>
#include <variant>

#include "engine/storage/DataFolder.h"
#include "engine/storage/DiskCopy.h"

class StorageFile {
 public:
  using Value = std::variant<int, float, std::string>;

  explicit StorageFile(std::filesystem::path dataFolder);  // reads them, or sets them aside if none is whole
  void Save();                                             // if anything has changed

  const Value* Find(std::string_view key) const;
  void Set(std::string_view key, Value value);
  void Remove(std::string_view key);
  void Clear();
  std::vector<std::string> Keys() const;

  DataFolder folder;

 private:
  using Values = std::map<std::string, Value, std::less<>>;
  struct Saved {
    std::uint32_t number = 0;  // counts the saves
    Values values;
  };
  static Saved Read(std::string_view bytes);  // fails unless they are as they were written
  std::string Bytes() const;
  bool Take(const std::filesystem::path& from);
  void SetAside(const std::filesystem::path& damaged);

  const std::filesystem::path file, fileOnDisk;
  Saved saved;
  bool hasChanged = false, hasFailed = false;
  DiskCopy copy;
};
