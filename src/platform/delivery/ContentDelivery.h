// Content that comes to the device after the game itself: level files and pages of the map, each under its address.
// What has come stays there until it is cleared or replaced by a newer version.
#pragma once
#include "engine/Service.h"

struct ContentDownload {
  float Completed = 0;  // part of its bytes, 0 to 1
  Task<> Done;          // fails if something couldn't be brought
};

class ContentDelivery : public Entity {
 public:
  static inline Service<ContentDelivery> Instance;

  // Catalogues know what there is, and in which version.
  virtual Task<std::vector<std::string>> CheckForCatalogUpdates() = 0;  // the names of those that are out of date
  virtual Task<std::vector<std::string>> UpdateCatalogs(std::vector<std::string> names) = 0;

  // Brings what isn't on the device yet. Addresses that no catalogue knows are left out: that level isn't made yet.
  virtual std::shared_ptr<ContentDownload> Download(std::vector<std::string> addresses) = 0;

  // These answer at once, if need be by making the player wait, and fail on an unknown address.
  virtual std::int64_t DownloadSize(std::string_view address) = 0;  // bytes that are still to come
  virtual std::string Load(std::string_view address) = 0;           // the file, brought if it has to be

  virtual void Clear(std::vector<std::string> addresses) = 0;  // from the device
  virtual bool ClearAll() = 0;

  // Catalogues may leave open where a file lies. The game then says it, from the location that they have.
  static inline Event<std::string(std::string location)> TransformLocation;
};
