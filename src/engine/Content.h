// Assets: what lies in content/, by its path without ending. Handles are small values; an empty one does nothing.
// One that can't be found is logged once and replaced by something harmless.
#pragma once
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

// Records that lie in a file of content/: auto scores = Table<std::vector<Score>>("level/scores.json"). Wrong things in
// it are logged with their line and get their defaults.
void ReadRecords(std::string_view path, std::string_view part, void* value, const TypeData& type);
template <class T> T Table(std::string_view path) {
  T records{};
  ReadRecords(path, "", &records, TypeOf<T>::Get());
  return records;
}
// A part of content/settings.json, as a record: auto ads = Settings<AdSettings>("ads").
template <class T> T Settings(std::string_view part) {
  T record{};
  ReadRecords("settings.json", part, &record, TypeOf<T>::Get());
  return record;
}
std::string SettingsText(std::string_view part);  // "{}" if there is none
