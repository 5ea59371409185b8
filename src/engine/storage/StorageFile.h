// All stored values of the game: in memory, and in three files of the data folder. Two take turns at the end of each
// frame that has changed something, so that the process can end at any moment. The third follows as fast as the disk
// takes it, for power cuts. Each has a checksum and the number of its save: the newest whole one counts.
#pragma once
#include <string>
#include <variant>

#include "engine/Function.h"
#include "engine/storage/DataFolder.h"
#include "engine/storage/DiskCopy.h"
#include "engine/storage/OverwrittenFile.h"

class StorageFile {
 public:
  using Value = std::variant<int, float, std::string>;

  explicit StorageFile(std::filesystem::path dataFolder);  // reads them, or sets them aside if none is whole
  ~StorageFile() { copy->End(); }
  void Save();  // if anything has changed
  bool HasFailed() const { return hasFailed || folder.IsClosed(); }

  const Value* Find(std::string_view key) const;
  void Set(std::string_view key, Value value);
  void Remove(std::string_view key);
  void Clear();
  std::vector<std::string> Keys() const;

  DataFolder folder;
  Function<bool()> WaitForDisk() const;  // for another thread: until all that was saved is there; false if it won't be

 private:
  using Values = std::map<std::string, Value, std::less<>>;
  struct Saved {
    std::uint32_t number = 0;  // counts the saves
    Values values;
  };
  static Saved Read(std::string_view bytes);  // fails unless they are as they were written
  static std::string BytesOf(const Saved& saved);
  bool Take(const std::filesystem::path& from);
  void SetAside(const std::filesystem::path& damaged);

  Saved saved;
  OverwrittenFile files[2];  // for even and odd numbers
  bool hasChanged = false, hasFailed = false;
  std::shared_ptr<DiskCopy> copy;  // shared with who waits for it
  int lastCopy = 0;
};
