/*
 * Encrypts a text on its way into the store and decrypts it on reading, with failures turned into
 * an empty text.
 */
#include "foundation/prefs/StoredSecret.h"

#include "foundation/prefs/EncryptionTool.h"

std::string StoredSecret::Get() const try {
  return stored.Exists() ? EncryptionTool::DecryptString(stored.Get()) : "";
} catch (const std::exception&) {  // of another game, or damaged
  return "";
}
void StoredSecret::Set(const std::string& secret) const { stored = EncryptionTool::EncryptString(secret); }
