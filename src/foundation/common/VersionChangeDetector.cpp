/*
 * Compares the version in the settings with the one stored by the previous run, once per run, and
 * keeps both answers in VersionOfThisRun. The questions of VersionChangeDetector only read these
 * answers.
 */
#include "foundation/common/VersionChangeDetector.h"

#include "engine/Content.h"
#include "engine/Service.h"
#include "engine/Storage.h"

static constexpr Stored<std::string> appVersion{"appVersion"};

struct VersionOfThisRun : Entity {
  static const Service<VersionOfThisRun> Instance;
  VersionOfThisRun() {
    // The stored version has to be read before it is overwritten below. With "1.0.0" stored and
    // "1.1.0" now, isChanged is true; with nothing stored, only isInitialized is.
    auto now = VersionChangeDetector::CurrentVersion(), before = appVersion.Get();
    isInitialized = before.empty();
    isChanged = !isInitialized && before != now;
    if (isInitialized) Log::Info("Version is initialized: {0}", now);
    if (isChanged) Log::Info("Version is changed: {0} -> {1}", before, now);
    appVersion = now;
  }
  bool isInitialized, isChanged;
};
const Service<VersionOfThisRun> VersionOfThisRun::Instance([] { return std::make_unique<VersionOfThisRun>(); });

std::string VersionChangeDetector::CurrentVersion() { return Settings<std::string>("version"); }
bool VersionChangeDetector::IsVersionInitialized() { return VersionOfThisRun::Instance->isInitialized; }
bool VersionChangeDetector::IsVersionChanged() { return VersionOfThisRun::Instance->isChanged; }
