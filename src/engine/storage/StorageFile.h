// All stored values of the game in one file.
#pragma once
#include <string>

class StorageFile {
 public:
  explicit StorageFile(std::string folder);
  void Save();  // if anything has changed
};
