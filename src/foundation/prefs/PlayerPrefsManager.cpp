/*
 * Reads and writes the player's values by key, each in the type that the schema gives it, whatever
 * type the caller works in. Each operation first makes sure through HasSchema that the schema is
 * there, then forms the key text, and Read, Write or Add converts between the two types.
 * SetPrefValue and AddValueToPrefValue also tell listeners, after the value is stored.
 */
#include "foundation/prefs/PlayerPrefsManager.h"

#include "engine/Content.h"
#include "engine/Service.h"
#include "engine/Storage.h"
#include "foundation/prefs/ConvertPref.h"
#include "foundation/prefs/PlayerPrefsActions.h"

DESCRIBE(PlayerPrefsSingleEntry, EntryName, EntryType)
DESCRIBE(PlayerPrefsEntries, EntryList)
DESCRIBE(PlayerPrefsManager, GetKeyFor, HasPrefValue, GetPrefValue<std::string>, SetPrefValue<std::string>,
         SetPrefOnlyPrefValue<std::string>, AddValueToPrefValue<std::string>)

using Type = PlayerPrefsEntryType;

static const Table<PlayerPrefsEntries> schema{"foundation/PlayerPrefsEditJson.json"};

struct PlayerPrefsRun : Entity {
  bool isInitialized = false;
};
static const Service<PlayerPrefsRun> run{[] { return std::make_unique<PlayerPrefsRun>(); }};

static bool Initialize() {
  // An empty list leaves the flag false, so the next operation tries again and logs again.
  run->isInitialized = !schema->EntryList.empty();
  if (!run->isInitialized)
    Log::Error(
        "There is no PlayerPrefsEditJson to red from! PlayerPrefsManager cannot function properly! Please open "
        "Window/PlayerPrefsEdit one to create necessary files!");
  return run->isInitialized;
}
bool PlayerPrefsManager::InitializePlayerPrefsManager() {
  // This may already read the coin balance, which works because HasSchema initializes by itself
  // when needed.
  PlayerPrefsActions::Instance->InitializeAllActions();
  return Initialize();
}

static bool HasSchema() {
  if (run->isInitialized || Initialize()) return true;
  Log::Error("PlayerPrefsManager/PlayerPrefsEntries.Count is zero! No Entry type found! Returning default");
  return false;
}
// The key's number is its place in the list, so the enum and the schema must keep the same order.
// A key beyond the end throws.
static Type StoredType(PlayerPrefsEnums key) { return schema->EntryList.at(std::size_t(key)).EntryType; }

// Nothing for a type that the schema can't mean.
template <class T> static std::optional<T> Read(const std::string& keyText, Type type) {
  // The stored type decides how the store is asked, and the result is then converted. An Int of 1
  // is true for a caller who wants a bool.
  switch (type) {
    case Type::Int:
      return ConvertPref<T>(Storage::Get(keyText, 0));
    case Type::Float:
      return ConvertPref<T>(Storage::Get(keyText, 0.0f));
    case Type::String:
      return ConvertPref<T>(Storage::Get(keyText, ""));
  }
  return {};
}
template <class T> static void Write(const std::string& keyText, Type type, const T& value) {
  // The conversion comes before the storing, so a value that doesn't fit throws and leaves the old
  // one in place. A float of 2.5 is stored as 2 in an Int entry.
  switch (type) {
    case Type::Int:
      return Storage::Set(keyText, ConvertPref<int>(value));
    case Type::Float:
      return Storage::Set(keyText, ConvertPref<float>(value));
    case Type::String:
      return Storage::Set(keyText, ConvertPref<std::string>(value));
  }
}
template <class T> static void Add(const std::string& keyText, Type type, const T& value) {
  // What adding means depends on the stored type. Adding 5 to an Int of 12 gives 17, and to a
  // String of "12" it gives "125". For an Int the amount is rounded first, so adding 0.4 changes
  // nothing.
  switch (type) {
    case Type::Int:
      return Storage::Set(keyText, AddWithinRange(Storage::Get(keyText, 0), ConvertPref<int>(value)));
    case Type::Float:
      return Storage::Set(keyText, Storage::Get(keyText, 0.0f) + ConvertPref<float>(value));
    case Type::String:
      return Storage::Set(keyText, Storage::Get(keyText, "") + ConvertPref<std::string>(value));
  }
}
template <class T> static void Tell(PlayerPrefsEnums key, const T& value, std::string_view suffix) {
  // The text is made from the value handed in, which may differ from what the conversion left in
  // the store.
  PlayerPrefsManager::PlayerPrefsSetActions.Raise(key, ConvertPref<std::string>(value), std::string(suffix),
                                                  StoredType(key));
}

std::string PlayerPrefsManager::GetKeyFor(PlayerPrefsEnums key, std::string_view suffix) {
  // The suffix keeps several values apart under one key. They share its type, since StoredType
  // looks at the key alone.
  return NameOf(key).append(suffix);
}
bool PlayerPrefsManager::HasPrefValue(PlayerPrefsEnums key, std::string_view suffix) {
  return HasSchema() && Storage::Exists(GetKeyFor(key, suffix));
}
bool PlayerPrefsManager::CheckIfKeyExists(std::string_view rawKey) { return Storage::Exists(rawKey); }
// Asks the store directly, so unlike HasPrefValue it needs no schema.
bool PlayerPrefsManager::CheckIfKeyExists(PlayerPrefsEnums key) { return Storage::Exists(GetKeyFor(key)); }

template <PrefValue T>
T PlayerPrefsManager::GetPrefValue(PlayerPrefsEnums key, T defaultValue, std::string_view suffix) {
  // Without a schema the result is the empty value of the type, such as 0 or false, and not the
  // caller's default.
  if (!HasSchema()) return {};
  auto keyText = GetKeyFor(key, suffix);
  if (!Storage::Exists(keyText)) return defaultValue;
  return Read<T>(keyText, StoredType(key)).value_or(defaultValue);
}

template <PrefValue T>
bool PlayerPrefsManager::TryGetPrefValue(PlayerPrefsEnums key, T& value, std::string_view suffix) {
  // If nothing is stored, the caller's value stays as it was.
  if (!HasPrefValue(key, suffix)) return false;
  value = GetPrefValue<T>(key, value, suffix);
  return true;
}

template <PrefValue T>
T PlayerPrefsManager::GetOrSetPrefValue(PlayerPrefsEnums key, T defaultValue, std::string_view suffix) {
  if (!HasSchema()) return {};
  // Storing the default goes through SetPrefValue, so the first call also tells listeners. It is
  // then read back in the stored type: a default of 2.5 for an Int entry comes back as 2.
  if (!Storage::Exists(GetKeyFor(key, suffix))) SetPrefValue<T>(key, defaultValue, suffix);
  return GetPrefValue<T>(key, defaultValue, suffix);
}

template <PrefValue T> void PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums key, T value, std::string_view suffix) {
  if (!HasSchema()) return;
  // Stored before it is told, because listeners such as PlayerPrefsActions read the value from the
  // store again.
  Write(GetKeyFor(key, suffix), StoredType(key), value);
  Tell(key, value, suffix);
}

template <PrefValue T>
void PlayerPrefsManager::SetPrefOnlyPrefValue(PlayerPrefsEnums key, T value, std::string_view suffix) {
  if (!run->isInitialized) Log::Error("Playerprefs manager initialize olmamis");
  // Stores without telling anyone, so nothing reacts to this change. A missing initialization is
  // only logged above, and HasSchema then catches up on it.
  if (HasSchema()) Write(GetKeyFor(key, suffix), StoredType(key), value);
}

template <PrefValue T>
void PlayerPrefsManager::AddValueToPrefValue(PlayerPrefsEnums key, T value, std::string_view suffix) {
  if (!HasSchema()) return;
  Add(GetKeyFor(key, suffix), StoredType(key), value);
  // Listeners get the new total, not the amount added: 100 coins and 20 more are told as "120".
  Tell(key, GetPrefValue<T>(key, {}, suffix), suffix);
}

void PlayerPrefsManager::CurrentAmountInfo(bool isCompleted) {
  // The amounts are read at the moment of the call, so the caller's flag has to match whether they
  // have been changed yet.
  auto amount = [](PlayerPrefsEnums key) { return GetPrefValue<int>(key); };
  Log::Info(
      "!Purchase completed! Values {0} update amounts: COIN: {1} FREE KEY: {2} ROCKET: {3} BOMB: {4} DISCO: {5} "
      "PICKAXE: {6} PAINT BUCKET: {7} RAKE: {8}",
      isCompleted ? "AFTER" : "BEFORE", amount(PlayerPrefsEnums::coinTotal),
      amount(PlayerPrefsEnums::levelFreePlayAmount), amount(PlayerPrefsEnums::rocketAmount),
      amount(PlayerPrefsEnums::bombAmount), amount(PlayerPrefsEnums::discoAmount),
      amount(PlayerPrefsEnums::pickaxeAmount), amount(PlayerPrefsEnums::paintBucketAmount),
      amount(PlayerPrefsEnums::rakeAmount));
}

// The operations for each type that callers work in.
#define MAKE_OPERATIONS(T)                                                                       \
  template T PlayerPrefsManager::GetPrefValue(PlayerPrefsEnums, T, std::string_view);            \
  template bool PlayerPrefsManager::TryGetPrefValue(PlayerPrefsEnums, T&, std::string_view);     \
  template T PlayerPrefsManager::GetOrSetPrefValue(PlayerPrefsEnums, T, std::string_view);       \
  template void PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums, T, std::string_view);         \
  template void PlayerPrefsManager::SetPrefOnlyPrefValue(PlayerPrefsEnums, T, std::string_view); \
  template void PlayerPrefsManager::AddValueToPrefValue(PlayerPrefsEnums, T, std::string_view);
// The templates are defined in this file, so other files can link only the types listed here. A
// further type needs its own line.
MAKE_OPERATIONS(int)
MAKE_OPERATIONS(std::int64_t)
MAKE_OPERATIONS(float)
MAKE_OPERATIONS(bool)
MAKE_OPERATIONS(std::string)
