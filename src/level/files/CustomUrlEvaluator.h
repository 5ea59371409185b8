// Knows where the game's content lies on the server: each platform and version has its own place, and test users too.
#pragma once
#include "engine/Service.h"

class CustomUrlEvaluator : public Entity {
 public:
  static const Service<CustomUrlEvaluator> Instance;
  CustomUrlEvaluator() { RefreshRemotePath(); }

  void RefreshRemotePath();  // also when a player has become a test user
  bool IsRemotePathAvailable() const { return !RemotePath.empty(); }

  static std::string Platform();                                            // "ios" or "android"
  static std::string GetUrl();                                              // for this player, on this platform
  static std::string GetUrl(bool isTestUser, const std::string& platform);  // "ios" or "android", else it fails

  // Catalogues write "CustomUrlEvaluator.RemotePath" for the part that only the game knows.
  std::string TransformInternalId(std::string location) const;

 private:
  std::string RemotePath;
};
