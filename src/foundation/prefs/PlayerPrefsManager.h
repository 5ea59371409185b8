// The typed store of everything that the game keeps between sessions: by key and suffix, in the type that the built-in
// schema gives the key. Each ordinary write tells all who listen.
#pragma once
#include "engine/Event.h"
#include "foundation/prefs/PlayerPrefsEnums.h"

enum class PlayerPrefsEntryType { Int, Float, String };

struct PlayerPrefsSingleEntry {
  std::string EntryName;
  PlayerPrefsEntryType EntryType = PlayerPrefsEntryType::Int;
};
struct PlayerPrefsEntries {
  std::vector<PlayerPrefsSingleEntry> EntryList;  // the row of a key is at the key's number
};

// T is int, std::int64_t, float, bool or std::string; a value is converted from and to its stored type.
class PlayerPrefsManager {
 public:
  static bool InitializePlayerPrefsManager();  // loads the schema; false if there is none
  static std::string GetKeyFor(PlayerPrefsEnums key, std::string_view suffix = {});
  static bool HasPrefValue(PlayerPrefsEnums key, std::string_view suffix = {});
  template <class T> static T GetPrefValue(PlayerPrefsEnums key, T defaultValue = {}, std::string_view suffix = {});
  template <class T> static bool TryGetPrefValue(PlayerPrefsEnums key, T& value, std::string_view suffix = {});
  template <class T> static T GetOrSetPrefValue(PlayerPrefsEnums key, T defaultValue, std::string_view suffix = {});
  template <class T> static void SetPrefValue(PlayerPrefsEnums key, T value, std::string_view suffix = {});
  template <class T> static void SetPrefOnlyPrefValue(PlayerPrefsEnums key, T value, std::string_view suffix = {});
  template <class T> static void AddValueToPrefValue(PlayerPrefsEnums key, T value, std::string_view suffix = {});

  // After a write: the key, the value as text, the suffix and the stored type.
  static inline Event<void(PlayerPrefsEnums, std::string value, std::string suffix, PlayerPrefsEntryType)>
      PlayerPrefsSetActions;
};
