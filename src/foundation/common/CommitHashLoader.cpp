/*
 * Reads the hash from a file on the first call and keeps it for all later ones.
 */
#include "foundation/common/CommitHashLoader.h"

#include <fstream>

#include "engine/Log.h"
#include "engine/data/Folders.h"

static std::string Initialize() {
  std::string hash;
  // A missing or blank file leaves the hash empty; as that result is kept too, the warning comes
  // once.
  if (!(std::ifstream(BuiltFolder() / "commit-hash") >> hash)) Log::Warning("Failed to find commit hash.");
  return hash;
}
const std::string& CommitHashLoader::CommitHash() {
  static const auto hash = Initialize();
  return hash;
}
