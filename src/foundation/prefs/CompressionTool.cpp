/*
 * Packs a text with zlib and writes the result as Base64, and does the reverse. The length put in
 * front lets DecompressString reserve its whole buffer at once and check afterwards that the
 * stream gave exactly that many bytes.
 */
#include "foundation/prefs/CompressionTool.h"

#include <zlib.h>

#include "engine/Base64.h"

// Packed are the length of the text, in four bytes with the lowest first, and the text as a gzip stream.
static constexpr std::size_t lengthBytes = 4;
// Adding 16 to the window bits makes zlib write and expect a gzip header and trailer.
static constexpr int gzip = 16 + MAX_WBITS;
static constexpr std::size_t bestRatio = 1032;  // nothing is packed more densely

static Bytef* Raw(std::string& bytes) { return reinterpret_cast<Bytef*>(bytes.data()); }
static Bytef* Raw(std::string_view bytes) { return reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data())); }

std::string CompressionTool::CompressString(std::string_view text) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzip, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw std::bad_alloc();
  // deflateBound is the most that the stream can need, so a single deflate call with Z_FINISH is
  // enough.
  std::string packed(lengthBytes + deflateBound(&stream, text.size()), '\0');
  // A text of 1000 bytes starts with E8 03 00 00, since 1000 is 3 * 256 + 232.
  for (std::size_t i = 0; i < lengthBytes; ++i) packed[i] = char(text.size() >> 8 * i);
  stream.next_in = Raw(text);
  stream.avail_in = uInt(text.size());
  stream.next_out = Raw(packed) + lengthBytes;
  stream.avail_out = uInt(packed.size() - lengthBytes);
  deflate(&stream, Z_FINISH);
  packed.resize(lengthBytes + stream.total_out);
  deflateEnd(&stream);
  return ToBase64(packed);
}

static std::size_t LengthIn(std::string_view packed) {
  std::size_t length = 0;
  for (std::size_t i = 0; i < lengthBytes && i < packed.size(); ++i)
    length |= std::size_t(static_cast<unsigned char>(packed[i])) << 8 * i;
  // Checked before anything is reserved, so that a damaged length can't ask for a huge buffer.
  // Twenty packed bytes may claim up to 21671 bytes, as 21672 / 1032 is already 21.
  if (packed.size() < lengthBytes || length / bestRatio > packed.size())
    throw std::runtime_error("this compressed text is damaged");
  return length;
}

std::string CompressionTool::DecompressString(std::string_view compressedText) {
  const auto packed = FromBase64(compressedText);
  std::string text(LengthIn(packed) + 1, '\0');  // one more, to notice a text that is too long
  z_stream stream{};
  if (inflateInit2(&stream, gzip) != Z_OK) throw std::bad_alloc();
  stream.next_in = Raw(std::string_view(packed)) + lengthBytes;
  stream.avail_in = uInt(packed.size() - lengthBytes);
  stream.next_out = Raw(text);
  stream.avail_out = uInt(text.size());
  // For a text of 5 bytes the buffer has 6 and total_out must be 5. A longer stream fills the
  // sixth byte or doesn't reach its end, and a shorter one gives too small a total.
  const bool isWhole = inflate(&stream, Z_FINISH) == Z_STREAM_END && stream.total_out + 1 == text.size();
  inflateEnd(&stream);
  if (!isWhole) throw std::runtime_error("this compressed text is damaged");
  text.pop_back();
  return text;
}
