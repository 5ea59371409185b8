// A record of which the game knows up to three copies: a built-in one, one in remote configuration, and the newest
// remote one that it has seen, kept on the device. The highest version counts. Describe each kind where its record is:
//
//   DESCRIBE(VersionedData<MiniGameDataList>, data, version)
//   auto games = VersionedData<MiniGameDataList>::LoadFromRemoteConfigIfNewer("MiniGameData");
#pragma once
#include "foundation/remote/FireEventAndRemoteManager.h"

struct VersionedText {                                  // "" if there is none
  static std::string BuiltIn(const std::string& name);  // content/foundation/versioned/NAME.json
  static std::string Stored(const std::string& name);
  static void Store(const std::string& name, const std::string& json);  // if there is room: it will come again
};

template <class T> struct VersionedData {
  T data{};
  int version = 0;
  using Perhaps = std::optional<VersionedData>;

  static Perhaps LoadFromResources(const std::string& name) { return Parse(name, VersionedText::BuiltIn(name)); }
  static Perhaps LoadFromFile(const std::string& name) {  // or the built-in one, if that is newer
    return SelectNewer(Parse(name, VersionedText::Stored(name)), LoadFromResources(name));
  }
  // Once remote values have been fetched. Without any copy, an empty record.
  static T LoadFromRemoteConfigIfNewer(const std::string& key) {
    auto local = LoadFromFile(key), remote = Parse(key, FireEventAndRemoteManager::RemoteConfigGetValue(key));
    bool isRemoteNewer = remote && (!local || remote->version > local->version);
    if (isRemoteNewer) remote->SaveToFile(key);
    auto newest = isRemoteNewer ? remote : local;
    Log::Info("{0} newer data version {1}", key, newest ? std::to_string(newest->version) : "none");
    return newest ? newest->data : T{};
  }
  void SaveToFile(const std::string& name) const { VersionedText::Store(name, ToJson(*this)); }

  static Perhaps SelectNewer(Perhaps current, Perhaps other) {  // the first if they are equally new
    bool isOtherNewer = other && (!current || other->version > current->version);
    return isOtherNewer ? other : current;
  }

 private:
  static Perhaps Parse(const std::string& name, const std::string& json) try {
    if (IsBlank(json)) return {};
    return FromJson<VersionedData>(json);
  } catch (const std::exception& e) {
    Log::Warning("{0} can't be read: {1}", name, e.what());
    return {};
  }
};
