/*
 * Puts typed reads and writes in front of the StorageFile of the current World. Reads use the
 * values in memory and give the fallback when a key is absent or holds another type; writes change
 * those values and then raise the event of that key and type. Deleting raises no event. A change
 * reaches the files with the next Save, and OnDisk lets a coroutine wait until the disk has it.
 */
#include "engine/Storage.h"

#include "engine/StorageHealth.h"
#include "engine/storage/StorageFile.h"
#include "engine/world/World.h"

static StorageFile& File() { return *World::Now().storage; }

// Handlers belong to the program, not to one run of the game: features add theirs before main.
template <class T> using ChangeEvents = std::map<std::string, Event<void(T)>, std::less<>>;
template <class T> static ChangeEvents<T>& AllChanges() {
  // Made at first use and never freed, so handlers can be added while other statics are still
  // being set up. Each T has its own map: a handler for int isn't called when a float is written
  // under the same key.
  static auto* all = new ChangeEvents<T>;
  return *all;
}

template <class T> static T Read(std::string_view key, const auto& fallback) {
  auto* value = File().Find(key);
  // Another type counts as absent: if 3 was stored as an int, reading it as a float gives the
  // fallback, not 3.0.
  auto* typed = value ? std::get_if<T>(value) : nullptr;
  return typed ? *typed : T(fallback);
}
template <class T> static void Write(std::string_view key, const T& value) {
  // Stored first, so that a handler that reads the key gets the new value. The event comes even if
  // the value is the same as before.
  File().Set(key, value);
  auto& changes = AllChanges<T>();
  if (auto at = changes.find(key); at != changes.end()) at->second.Raise(value);
}

template <Storable T> T Stored<T>::Get() const {
  if constexpr (std::is_same_v<T, std::string>) return Read<T>(key, fallback ? fallback : "");
  else return Read<T>(key, fallback);
}
template <Storable T> const Stored<T>& Stored<T>::operator=(T value) const {
  Write(key, value);
  return *this;
}
template <Storable T> bool Stored<T>::Exists() const { return Storage::Exists(key); }
template <Storable T> void Stored<T>::Delete() const { Storage::Delete(key); }
template <Storable T> Event<void(T value)>& Stored<T>::Changed() const { return AllChanges<T>()[key]; }
template class Stored<int>;
template class Stored<float>;
template class Stored<std::string>;

int Storage::Get(std::string_view key, int fallback) { return Read<int>(key, fallback); }
float Storage::Get(std::string_view key, float fallback) { return Read<float>(key, fallback); }
std::string Storage::Get(std::string_view key, const char* fallback) { return Read<std::string>(key, fallback); }
void Storage::Set(std::string_view key, int value) { Write(key, value); }
void Storage::Set(std::string_view key, float value) { Write(key, value); }
void Storage::Set(std::string_view key, std::string value) { Write(key, value); }
bool Storage::Exists(std::string_view key) { return File().Find(key); }
void Storage::Delete(std::string_view key) { File().Remove(key); }
void Storage::Copy(std::string_view from, std::string_view to) {
  if (auto* value = File().Find(from)) std::visit([to](auto copy) { Write(to, copy); }, *value);
  else Delete(to);
}
void Storage::DeleteAll() { File().Clear(); }
std::vector<std::string> Storage::Keys() { return File().Keys(); }
void Storage::Save() { File().Save(); }
bool StorageHealth::HasFailed() { return File().HasFailed(); }

Task<> StorageHealth::OnDisk() {
  do co_await NextFrame();
  while (HasFailed());
  Task<> written;
  auto isWritten = std::make_shared<bool>(false);
  // The number of the save to wait for is fixed here, when the capture is made, so later saves
  // don't move the goal.
  World::RunBeside([isWritten, wait = File().WaitForDisk()] { *isWritten = wait(); },
                   [isWritten, written] {
                     if (*isWritten) written.Finish();
                     else written.Drop();
                   });
  co_await written;
}
