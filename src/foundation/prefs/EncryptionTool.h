// Keeps what lies in the game's files from being read and changed with a text editor. The same text always gives the
// same encrypted one. The key is in content/settings.json.
#pragma once

class EncryptionTool {
 public:
  static std::string EncryptString(std::string_view plainText);
  static std::string DecryptString(std::string_view encryptedText);  // fails on what wasn't encrypted with this key
};
