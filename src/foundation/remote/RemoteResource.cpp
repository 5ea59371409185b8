/*
 * Reads from remote configuration where a file lies and which version it has, and downloads it if
 * that is higher than the remembered one. Fetching remembers nothing by itself: the caller tries
 * the text and then calls Accept, which stores version and name. Failures are logged and come back
 * as a download with isThere false.
 */
#include "foundation/remote/RemoteResource.h"

#include "engine/Http.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "platform/files/FileServer.h"

DESCRIBE(RemoteResource, url, version)

using Key = PlayerPrefsEnums;

// --- what is remembered
int RemoteResourceStore::GetVersion(std::string_view key) {
  return PlayerPrefsManager::GetPrefValue<int>(Key::resourceVersion, 0, key);
}
void RemoteResourceStore::SetVersion(std::string_view key, int version) {
  PlayerPrefsManager::SetPrefValue(Key::resourceVersion, version, key);
}
bool RemoteResourceStore::IsStoredInPrefs(std::string_view key) {
  return PlayerPrefsManager::HasPrefValue(Key::resourceVersion, key);
}
void RemoteResourceStore::Reset(std::string_view key) {
  // Only the version is forgotten; the stored name stays until DeleteStoredResourceName.
  Storage::Delete(PlayerPrefsManager::GetKeyFor(Key::resourceVersion, key));
}

static std::string NameKey(std::string_view key) { return Format("resourceName_{0}", key); }
std::string RemoteResourceStore::GetStoredResourceName(std::string_view key) { return Storage::Get(NameKey(key), ""); }
void RemoteResourceStore::StoreRemoteResourceName(std::string_view key, std::string name) {
  Storage::Set(NameKey(key), std::move(name));
}
void RemoteResourceStore::DeleteStoredResourceName(std::string_view key) { Storage::Delete(NameKey(key)); }

// --- what is fetched
bool RemoteResource::IsUpToDate(int currentVersion) const {
  Log::Info("Is up to date? currentVersion: {0} remote.version: {1}", currentVersion, version);
  // Equal versions count as up to date: with 3 remembered, a remote 3 is left alone and a 4 is
  // fetched. As 0 stands for none, a file needs at least version 1 to be downloaded.
  return currentVersion >= version;
}
std::string RemoteResource::Name() const {
  // Without a slash rfind gives npos, and adding 1 wraps it to 0, so the whole url is kept.
  auto name = url.substr(url.rfind('/') + 1);
  // Only the last ending goes: "/files/levels.v2.json" gives "levels.v2". A name without a dot
  // stays whole.
  return name.substr(0, name.rfind('.'));
}

void RemoteDownload::Accept() const {
  RemoteResourceStore::SetVersion(key, resource.version);
  RemoteResourceStore::StoreRemoteResourceName(key, resource.Name());
}

static std::optional<RemoteResource> ReadResource(const std::string& key) {
  // A key that the server doesn't set is an ordinary case, so it is no warning.
  if (!FireEventAndRemoteManager::RemoteValueControl(key)) {
    Log::Info("{0} not found on remote config.", key);
    return {};
  }
  std::optional<RemoteResource> resource;
  try {
    // Text that isn't JSON throws, a blank one gives none; both end in the warning below and an
    // empty result.
    resource = FireEventAndRemoteManager::RemoteConfigGetValue<RemoteResource>(key);
  } catch (const std::exception& e) {
    Log::Warning("{0}", e.what());
  }
  if (!resource) Log::Warning("Failed to parse remote JSON. Key : {0}.", key);
  return resource;
}

static Task<HttpReply> Download(std::string url) {
  constexpr float timeout = 30;
  // The log below names the url as configured, not the address made from it.
  auto address = url.starts_with('/') ? FileServer::Instance->AddressOf(url) : url;
  auto reply = co_await Http::Get(address, timeout);
  if (!reply.IsOk()) {
    // A status of 0 means that no answer came, and only then does the reply's own error tell why.
    auto error = reply.status ? Format("the server answers with {0}", reply.status) : reply.error;
    Log::Warning("Error while downloading {0}: {1}", url, error);
  }
  co_return reply;
}

Task<RemoteDownload> FetchRemoteDataAsync(std::string key) {
  RemoteDownload download;
  // Set before the first return, so that even an empty download tells its key.
  download.key = key;
  auto resource = ReadResource(key);
  if (!resource) co_return download;
  download.resource = *resource;

  int current = RemoteResourceStore::GetVersion(key);
  if (resource->IsUpToDate(current)) {
    Log::Info("Current resource is up to date ({0} >= ({1})): {2}", current, resource->version, resource->url);
  } else {
    auto reply = co_await Download(resource->url);
    download.isThere = reply.IsOk();
    // The body is copied even if the request failed, so callers must look at isThere before they
    // use the text.
    download.text = reply.body;
  }
  if (!download.isThere) Log::Info("Failed to download. Key {0}.", key);
  co_return download;
}
