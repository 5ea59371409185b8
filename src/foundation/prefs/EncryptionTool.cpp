/*
 * Encrypts a text and writes the bytes as Base64, or undoes both steps in reverse order. Crypt
 * does the work in both directions, with the key from the settings, and throws if the key has the
 * wrong length or the cipher reports a failure.
 */
#include "foundation/prefs/EncryptionTool.h"

#include <openssl/evp.h>

#include "engine/Base64.h"
#include "engine/Content.h"
#include "engine/Describe.h"

struct EncryptionSettings {
  std::string Key;
};
DESCRIBE(EncryptionSettings, Key)
static const Table<EncryptionSettings> settings{"settings.json", "encryption"};

static constexpr std::size_t keyLength = 32, blockLength = 16;

// AES with 256 bits in CBC mode. The vector of zeros is part of the files' format.
static std::string Crypt(std::string_view input, bool isEncrypting) {
  static constexpr unsigned char vector[blockLength]{};
  // The cipher reads 32 bytes from the key's address whatever its size, so a shorter key would be
  // read past its end.
  if (settings->Key.size() != keyLength) throw std::runtime_error("the encryption key needs 32 characters");
  auto* key = reinterpret_cast<const unsigned char*>(settings->Key.data());
  auto* from = reinterpret_cast<const unsigned char*>(input.data());
  // Padding adds between 1 and 16 bytes when encrypting: 5 bytes become 16, and 16 become 32. One
  // more block is therefore always enough.
  std::string output(input.size() + blockLength, '\0');
  auto* to = reinterpret_cast<unsigned char*>(output.data());

  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  int length = 0, lastLength = 0;
  if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, key, vector, isEncrypting) ||
      !EVP_CipherUpdate(cipher.get(), to, &length, from, int(input.size())) ||
      !EVP_CipherFinal_ex(cipher.get(), to + length, &lastLength))
    throw std::runtime_error("this text wasn't encrypted by the game");
  // Final writes behind what Update wrote, so the true size is the sum of both lengths.
  output.resize(length + lastLength);
  return output;
}

std::string EncryptionTool::EncryptString(std::string_view plainText) { return ToBase64(Crypt(plainText, true)); }

std::string EncryptionTool::DecryptString(std::string_view encryptedText) {
  static constexpr std::string_view byteOrderMark = "\xef\xbb\xbf";
  auto text = Crypt(FromBase64(encryptedText), false);
  // A byte order mark at the beginning is dropped, so that callers get the bare text.
  return text.starts_with(byteOrderMark) ? text.substr(byteOrderMark.size()) : text;
}
