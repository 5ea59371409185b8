/*
 * Works out where this player's content lies and puts that into the locations of the content
 * delivery. The path is built when the service is made and again on each refresh; every location
 * then passes through TransformInternalId, which replaces the placeholder at its start.
 */
#include "level/files/CustomUrlEvaluator.h"

#include "engine/Content.h"
#include "foundation/common/VersionChangeDetector.h"
#include "foundation/text/QelUtil.h"
#include "platform/delivery/ContentDelivery.h"

struct ContentServerSettings {
  std::string Address, Platform;
};
DESCRIBE(ContentServerSettings, Address, Platform)
static const Table<ContentServerSettings> server{"settings.json", "contentServer"};

DESCRIBE(CustomUrlEvaluator, RemotePath, RefreshRemotePath)
const Service<CustomUrlEvaluator> CustomUrlEvaluator::Instance([] { return std::make_unique<CustomUrlEvaluator>(); });

static auto completeLocations = ContentDelivery::TransformLocation.Always(
    [](std::string location) { return CustomUrlEvaluator::Instance->TransformInternalId(std::move(location)); });

// A failure is only logged, so the constructor still succeeds. The path then keeps its former
// value, which is empty the first time, and locations stay as they are.
void CustomUrlEvaluator::RefreshRemotePath() try {
  RemotePath = GetUrl();
  Log::Info("Remote path set: {0}", RemotePath);
} catch (const std::exception& e) {
  Log::Error("There is no remote path: {0}", e.what());
}

std::string CustomUrlEvaluator::Platform() { return server->Platform; }
std::string CustomUrlEvaluator::GetUrl() { return GetUrl(QelUtil::IsTestUser(), Platform()); }
std::string CustomUrlEvaluator::GetUrl(bool isTestUser, const std::string& platform) {
  if (platform != "ios" && platform != "android") throw std::out_of_range("no content for the platform " + platform);
  // No slash is added after Address, so it must bring its own.
  return server->Address + platform + "/" + VersionChangeDetector::CurrentVersion() + (isTestUser ? "_test" : "");
}

std::string CustomUrlEvaluator::TransformInternalId(std::string location) const {
  constexpr std::string_view open = "CustomUrlEvaluator.RemotePath";
  // The placeholder alone is left unchanged; with "/a" behind it, the result is RemotePath and
  // "/a".
  bool isOpen = location.starts_with(open) && location.size() > open.size();
  return isOpen && IsRemotePathAvailable() ? RemotePath + location.substr(open.size()) : location;
}
