// All stored values of the game: in memory, and in one file of the data folder.
#pragma once
#include <string>
#include <variant>

#include "engine/storage/DataFolder.h"

class StorageFile {
 public:
  using Value = std::variant<int, float, std::string>;

  explicit StorageFile(std::filesystem::path dataFolder);  // reads the file, or sets aside one that is damaged
  void Save();                                             // if anything has changed

  const Value* Find(std::string_view key) const;
  void Set(std::string_view key, Value value);
  void Remove(std::string_view key);
  void Clear();
  std::vector<std::string> Keys() const;

  DataFolder folder;

 private:
  void Read();
  void SetAside();

  std::filesystem::path file;
  std::map<std::string, Value, std::less<>> values;
  bool hasChanged = false, hasFailed = false;
};
