#include "engine/storage/StorageFile.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/Log.h"

// The file is CBOR: unlike JSON it keeps texts that aren't valid UTF-8, and whole floats apart from integers.
using Store = nlohmann::json;

StorageFile::StorageFile(std::filesystem::path dataFolder)
    : folder(std::move(dataFolder)), file(folder / "values.cbor") {
  if (!std::filesystem::exists(file)) return;
  try {
    Read();
  } catch (const std::exception& e) {
    Log::Error("Storage: can't read {0}: {1}", file.string(), e.what());
    values.clear();
    SetAside();
  }
}

static StorageFile::Value ValueOf(const Store& value) {
  if (value.is_number_integer()) return value.get<int>();
  if (value.is_number_float()) return value.get<float>();
  return value.get<std::string>();  // fails on anything else
}

void StorageFile::Read() {
  std::ifstream in(file, std::ios::binary);
  const auto all = Store::from_cbor(in);
  for (auto& [key, value] : all.get_ref<const Store::object_t&>()) values[key] = ValueOf(value);
}

void StorageFile::SetAside() {
  auto aside = file;
  for (int number = 1; std::filesystem::exists(aside); ++number)
    aside.replace_filename(Format("values.damaged-{0}.cbor", number));
  std::error_code error;
  std::filesystem::rename(file, aside, error);
  if (!error) return;
  Log::Error("Storage: can't set it aside either, so nothing is stored: {0}", error.message());
  folder.Close();
}

void StorageFile::Save() {
  if (!hasChanged) return;
  auto all = Store::object();
  for (auto& [key, value] : values) std::visit([&, &key = key](auto& v) { all[key] = v; }, value);
  auto bytes = Store::to_cbor(all);
  try {
    folder.Write(file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    hasChanged = hasFailed = false;
  } catch (const std::exception& e) {  // perhaps the disk is full: the next frame tries again
    if (!std::exchange(hasFailed, true)) Log::Error("Storage: {0}", e.what());
  }
}

const StorageFile::Value* StorageFile::Find(std::string_view key) const {
  auto at = values.find(key);
  return at == values.end() ? nullptr : &at->second;
}
void StorageFile::Set(std::string_view key, Value value) {
  auto at = values.find(key);
  if (at == values.end()) at = values.try_emplace(std::string(key)).first;
  else if (at->second == value) return;
  at->second = std::move(value);
  hasChanged = true;
}
void StorageFile::Remove(std::string_view key) {
  auto at = values.find(key);
  if (at == values.end()) return;
  values.erase(at);
  hasChanged = true;
}
void StorageFile::Clear() {
  hasChanged |= !values.empty();
  values.clear();
}
std::vector<std::string> StorageFile::Keys() const {
  std::vector<std::string> keys;
  for (auto& [key, value] : values) keys.push_back(key);
  return keys;
}
