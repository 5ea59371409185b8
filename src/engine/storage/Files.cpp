/*
 * Gives the game files by relative paths, kept in "files" within its folder on the device. PlaceOf
 * turns each path into its place there and throws if it would lead elsewhere; writing goes through
 * DataFolder, which replaces files whole.
 */
#include "engine/Storage.h"
#include "engine/data/Folders.h"
#include "engine/storage/StorageFile.h"
#include "engine/world/World.h"

static const DataFolder& Device() { return World::Now().storage->folder; }

static std::filesystem::path PlaceOf(std::string_view path) {
  // Resolves dots first: "a/../../b" becomes "../b" and is refused, and "a/.." becomes ".", so
  // Delete can't take the whole folder.
  auto place = std::filesystem::path(path).lexically_normal();
  bool isBelow = !path.empty() && place != "." && place.is_relative() && *place.begin() != "..";
  if (!isBelow) throw std::runtime_error("no path in the game's folder: " + std::string(path));
  return Device() / "files" / place;
}

std::string Files::Folder() { return Device() / "files"; }
bool Files::Exists(std::string_view path) { return std::filesystem::exists(PlaceOf(path)); }
std::string Files::Read(std::string_view path) {
  auto bytes = ReadFile(PlaceOf(path));
  if (!bytes) throw std::runtime_error("there is no file " + std::string(path));
  return std::move(*bytes);
}
void Files::Write(std::string_view path, std::string_view bytes) { Device().Write(PlaceOf(path), bytes); }
void Files::Delete(std::string_view path) {
  auto place = PlaceOf(path);
  // Removing doesn't go through DataFolder, so whether it is closed has to be asked here.
  if (!Device().IsClosed()) std::filesystem::remove_all(place);
}
std::vector<std::string> Files::List(std::string_view folder) {
  std::vector<std::string> names;
  std::error_code none;
  // With an error code a folder that doesn't exist gives an empty list instead of an exception.
  for (auto& entry : std::filesystem::directory_iterator(folder.empty() ? Folder() : PlaceOf(folder).string(), none))
    names.push_back(entry.path().filename());
  std::sort(names.begin(), names.end());
  return names;
}
