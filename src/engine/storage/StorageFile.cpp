#include "engine/storage/StorageFile.h"

#include "engine/Storage.h"

StorageFile::StorageFile(std::string) {}
void StorageFile::Save() {}

// In memory for now.
struct Kept {
  std::map<std::string, int> ints;
  std::map<std::string, Event<void(int)>> changes;
};
static Kept& All() {
  static Kept all;
  return all;
}
template <> int Stored<int>::Get() const {
  auto at = All().ints.find(key);
  return at == All().ints.end() ? fallback : at->second;
}
template <> Event<void(int)>& Stored<int>::Changed() const { return All().changes[key]; }
template <> const Stored<int>& Stored<int>::operator=(int value) const {
  All().ints[key] = value;
  Changed().Raise(value);
  return *this;
}
