// Files on a web server to which remote configuration points, each with a version. A file is downloaded when its
// version is higher than that of the last one that the game could use.
//
//   RemoteDownload file = co_await FetchRemoteDataAsync("gameEconomyFile");
//   if (file.isThere && CanUse(file.text)) file.Accept();
#pragma once
#include "engine/Task.h"

struct RemoteResource {  // the remote value of such a file
  std::string url;       // one that begins with / lies on the game's own file server
  int version = 0;
  bool IsUpToDate(int currentVersion) const;
  std::string Name() const;  // of the file, without its ending
};

struct RemoteDownload {
  RemoteDownload() {}
  void Accept() const;  // it is in use: never fetch this version again
  bool isThere = false;
  std::string key, text;
  RemoteResource resource;
};
Task<RemoteDownload> FetchRemoteDataAsync(std::string key);  // nothing is there if the game has the latest one

// What the game knows of the files that it has.
class RemoteResourceStore {
 public:
  static constexpr auto GameEconomyUrl = "gameEconomyFile", LifeShopUrl = "LifeShop",
                        ChampionsLeagueConfigUrl = "championsLeagueConfigFile", UpdatedLevelsUrl = "updatedLevelsFile";

  static int GetVersion(std::string_view key);  // 0 if there is none
  static void SetVersion(std::string_view key, int version);
  static bool IsStoredInPrefs(std::string_view key);
  static void Reset(std::string_view key);

  static std::string GetStoredResourceName(std::string_view key);
  static void StoreRemoteResourceName(std::string_view key, std::string name);
  static void DeleteStoredResourceName(std::string_view key);
};
