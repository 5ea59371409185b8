/*
 * Reads the built-in and the stored copy of a named record as plain text, and writes the stored
 * one encrypted. Exceptions end here as warnings. A failed read gives "", which
 * VersionedData::Parse takes for no copy, so loading goes on with whichever copies are left.
 */
#include "foundation/remote/VersionedData.h"

#include "engine/Content.h"
#include "engine/Storage.h"
#include "foundation/prefs/EncryptionTool.h"

// Whoever has a record can list it with its type.
static const bool isListed = (ListTable("foundation/versioned/", "", TypeOf<void>::Get()), true);

static std::string FileOf(const std::string& name) { return name + ".txt"; }

std::string VersionedText::BuiltIn(const std::string& name) try {
  return ReadContent(Format("foundation/versioned/{0}.json", name));
} catch (const std::exception& e) {
  Log::Warning("{0} isn't built in: {1}", name, e.what());
  return "";
}
std::string VersionedText::Stored(const std::string& name) try {
  // A file that isn't there yet gives "" without a warning.
  return Files::Exists(FileOf(name)) ? EncryptionTool::DecryptString(Files::Read(FileOf(name))) : "";
} catch (const std::exception& e) {
  Log::Warning("{0} was damaged on this device: {1}", name, e.what());
  return "";
}
void VersionedText::Store(const std::string& name, const std::string& json) try {
  Files::Write(FileOf(name), EncryptionTool::EncryptString(json));
} catch (const std::exception& e) {
  Log::Warning("{0} can't be kept on this device: {1}", name, e.what());
}
