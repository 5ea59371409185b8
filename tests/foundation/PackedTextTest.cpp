/*
 * Encrypts and compresses texts, unpacks them and expects the same text back, then damages the
 * packed form and expects a throw.
 */
#include "engine/Base64.h"
#include "engine/Test.h"
#include "foundation/prefs/CompressionTool.h"
#include "foundation/prefs/EncryptionTool.h"

// The damage is a single flipped bit in the middle. Encoding the bytes again keeps the Base64
// itself valid, so the unpacking has to notice.
static std::string Damaged(std::string base64) {
  auto bytes = FromBase64(base64);
  bytes[bytes.size() / 2] ^= 1;
  return ToBase64(bytes);
}

TEST(PackedText, ComesBackWhole) {
  for (std::string text : {std::string(), std::string("abc"), std::string("Grüße 🐑"), std::string(300'000, 'x')}) {
    auto encrypted = EncryptionTool::EncryptString(text);
    // Padding adds at least one byte: "abc" fills one block of 16 bytes, and (16 + 2) / 3 * 4
    // gives 24 characters.
    EXPECT_EQ(encrypted.size(), (16 * (text.size() / 16 + 1) + 2) / 3 * 4);
    EXPECT_EQ(encrypted, EncryptionTool::EncryptString(text));
    EXPECT_EQ(EncryptionTool::DecryptString(encrypted), text);
    EXPECT_EQ(CompressionTool::DecompressString(CompressionTool::CompressString(text)), text);
    EXPECT_EQ(FromBase64Url(ToBase64Url(text)), text);
  }
  EXPECT_EQ(ToBase64Url("\xfb\xff"), "-_8");
  EXPECT_EQ(EncryptionTool::DecryptString(EncryptionTool::EncryptString("\xef\xbb\xbf{}")), "{}");
  // The length stands before the gzip data as four bytes, lowest first. The explicit 7 keeps the
  // zero bytes in the expected string.
  EXPECT_EQ(FromBase64(CompressionTool::CompressString("abc")).substr(0, 7), std::string("\x03\0\0\0\x1f\x8b\x08", 7));
}

TEST(PackedText, FailsWhenDamaged) {
  for (auto text : {"", "abc", "====", "ab=c", "AAAA", "AAAAAAA="}) {
    EXPECT_ANY_THROW(EncryptionTool::DecryptString(text)) << text;
    EXPECT_ANY_THROW(CompressionTool::DecompressString(text)) << text;
  }
  auto compressed = CompressionTool::CompressString(std::string(300, 'x'));
  EXPECT_ANY_THROW(CompressionTool::DecompressString(Damaged(compressed)));
  auto bytes = FromBase64(compressed);
  // The true length is 300, so even a prefix that is off by one has to be refused.
  for (const char* length : {"\x2b\x01\0", "\x2d\x01\0", "\xff\xff\xff"}) {  // 299, 301 and two thousand million
    auto lying = std::string(length, 3) + (length[2] ? "\x7f" : std::string(1, '\0')) + bytes.substr(4);
    EXPECT_ANY_THROW(CompressionTool::DecompressString(ToBase64(lying)));
  }
}
