/*
 * Turns bytes into Base64 and back with OpenSSL, also in the form for URLs, which goes through the
 * plain one and differs in two letters and the padding.
 */
#include "engine/Base64.h"

#include <openssl/evp.h>

static const unsigned char* Raw(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
static unsigned char* Raw(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string ToBase64(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // OpenSSL ends it with a zero
  text.resize(EVP_EncodeBlock(Raw(text), Raw(bytes), int(bytes.size())));
  return text;
}

std::string FromBase64(std::string_view text) {
  auto end = std::min(text.find('='), text.size());
  auto padding = text.size() - end;
  std::string bytes(text.size() / 4 * 3, '\0');
  // The decoder counts padding as zero bytes: "QQ==" gives 3, of which the 2 for the padding are
  // cut off below.
  bool isSound = text.size() % 4 == 0 && padding <= 2 && text.find_first_not_of('=', end) == text.npos &&
                 EVP_DecodeBlock(Raw(bytes), Raw(text), int(text.size())) == int(bytes.size());
  if (!isSound) throw std::runtime_error("this is no Base64 text");
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string ToBase64Url(std::string_view bytes) {
  auto text = ToBase64(bytes);
  std::ranges::replace(text, '+', '-');
  std::ranges::replace(text, '/', '_');
  text.resize(std::min(text.find('='), text.size()));
  return text;
}

std::string FromBase64Url(std::string text) {
  std::ranges::replace(text, '-', '+');
  std::ranges::replace(text, '_', '/');
  // Brings back the padding: 6 letters get two signs. 5 would get three, which FromBase64 refuses.
  text.resize((text.size() + 3) / 4 * 4, '=');
  return FromBase64(text);
}
