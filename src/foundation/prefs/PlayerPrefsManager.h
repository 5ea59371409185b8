// The typed store of everything that the game keeps between sessions: by key and suffix, in the type that the built-in
// schema gives the key. Each ordinary write tells all who listen.
//
//   PlayerPrefsManager::AddValueToPrefValue(PlayerPrefsEnums::coinTotal, 25);
//   bool isShown = PlayerPrefsManager::GetPrefValue<bool>(PlayerPrefsEnums::levelTutorial_, false, "3");
#pragma once
#include "engine/Complete.h"
#include "engine/Event.h"
#include "foundation/prefs/PlayerPrefsEnums.h"

enum class PlayerPrefsEntryType { Int, Float, String };

struct PlayerPrefsSingleEntry {
  std::string EntryName;
  PlayerPrefsEntryType EntryType = PlayerPrefsEntryType::Int;
};
struct PlayerPrefsEntries {
  // The row of a key is at the key's number.
  Complete<std::vector<PlayerPrefsSingleEntry>, InOrder<"EntryName", Each<PlayerPrefsEnums>>> EntryList;
};

// What callers work in, whatever the stored type is.
template <class T>
concept PrefValue = std::same_as<T, int> || std::same_as<T, std::int64_t> || std::same_as<T, float> ||
    std::same_as<T, bool> || std::same_as<T, std::string>;

// Operations fail on a value that can't be converted, such as the text "many" read as a number; nothing is written
// then.
class PlayerPrefsManager {
 public:
  // Loads the schema; false if there is none. The first operation does it by itself.
  static bool InitializePlayerPrefsManager();

  static std::string GetKeyFor(PlayerPrefsEnums key, std::string_view suffix = {});
  static bool HasPrefValue(PlayerPrefsEnums key, std::string_view suffix = {});
  static bool CheckIfKeyExists(std::string_view rawKey);
  static bool CheckIfKeyExists(PlayerPrefsEnums key);

  template <PrefValue T> static T GetPrefValue(PlayerPrefsEnums key, T defaultValue = {}, std::string_view suffix = {});
  // False if nothing is stored; `value` then stays as it was.
  template <PrefValue T> static bool TryGetPrefValue(PlayerPrefsEnums key, T& value, std::string_view suffix = {});
  // Stores the default if there is nothing yet.
  template <PrefValue T> static T GetOrSetPrefValue(PlayerPrefsEnums key, T defaultValue, std::string_view suffix = {});

  template <PrefValue T> static void SetPrefValue(PlayerPrefsEnums key, T value, std::string_view suffix = {});
  // Tells nobody: for views that show the change later by themselves.
  template <PrefValue T> static void SetPrefOnlyPrefValue(PlayerPrefsEnums key, T value, std::string_view suffix = {});
  // Numbers are added up, to at most the largest; a text is put behind the stored one.
  template <PrefValue T> static void AddValueToPrefValue(PlayerPrefsEnums key, T value, std::string_view suffix = {});

  static void CurrentAmountInfo(bool isCompleted);  // logs what the player has, before and after a purchase

  // After a write: the key, the value as text ("True" for a truth value), the suffix and the stored type.
  static inline Event<void(PlayerPrefsEnums, std::string value, std::string suffix, PlayerPrefsEntryType)>
      PlayerPrefsSetActions;
};
