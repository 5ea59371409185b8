// Assets: what lies in content/, by its path without ending. Handles are small values; an empty one does nothing.
// One that can't be found is logged once and replaced by something harmless.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/Object.h"

struct AssetData;  // each kind of asset has its own

class Asset {
 public:
  Asset() = default;
  std::string ToText() const;  // its path
  bool IsMissing() const;      // there is no such file
  explicit operator bool() const { return data; }
  friend bool operator==(Asset, Asset) = default;

 protected:
  explicit Asset(const AssetData* d) : data(d) {}
  const AssetData* data = nullptr;
};

class Sprite : public Asset {  // "ball_red" is content/art/ball_red.svg
 public:
  Sprite() = default;
  explicit Sprite(std::string_view path);
  static Sprite FromText(std::string_view path) { return path.empty() ? Sprite() : Sprite(path); }
  Vector2 Size() const;  // in pixels of a 1080 x 1920 screen
  const struct SpriteData* Data() const;
};

// A tree of objects, ready to be made any number of times. "level/obstacles/Lock" is content/level/obstacles/Lock.json.
class Template : public Asset {
 public:
  Template() = default;
  explicit Template(std::string_view path);
  static Template FromText(std::string_view path) { return path.empty() ? Template() : Template(path); }
  // Awake and enabled on return; starts before its first step, so set its data now.
  Ref<Object> Create(Vector2 position = {}, Ref<Object> parent = {}) const;
  template <class T> Ref<T> Create(Vector2 position = {}, Ref<Object> parent = {}) const {
    return Create(position, parent)->template GetInChildren<T>();
  }
};

// Other files of content/, with their ending. Fails if there is none.
std::string ReadContent(std::string_view path);

// Records that lie in content/:
//
//   static const Table<std::vector<Score>> scores{"level/scores.json"};   scores->size()
//   static const Table<AdSettings> ads{"settings.json", "ads"};           ads->Key
//   static const Table<LevelData> levels{"level/levels/"};                levels["12"]
//
// Wrong things in them are logged with their line and get their defaults; --check-content reads them all.
void ReadRecords(std::string_view path, std::string_view part, void* records, const TypeData& type);
void ListTable(const char* path, const char* part, const TypeData& type);
template <class T> class Table {
 public:
  explicit Table(const char* path, const char* part = "") : path(path), part(part) {
    ListTable(path, part, TypeOf<T>::Get());
  }
  const T& operator*() const {  // read at its first use
    if (!records) records = std::make_unique<T>(Read(path));
    return *records;
  }
  const T* operator->() const { return &**this; }
  T operator[](std::string_view name) const { return Read(path + std::string(name) + ".json"); }  // in a folder

 private:
  T Read(std::string_view file) const {
    T all{};
    ReadRecords(file, part, &all, TypeOf<T>::Get());
    return all;
  }
  const char *path, *part;
  mutable std::unique_ptr<T> records;
};

// A part of content/settings.json, as a record: auto ads = Settings<AdSettings>("ads").
template <class T> T Settings(std::string_view part) {
  T record{};
  ReadRecords("settings.json", part, &record, TypeOf<T>::Get());
  return record;
}
