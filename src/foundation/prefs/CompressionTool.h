// Packs long texts for files that developers exchange.
#pragma once

class CompressionTool {
 public:
  static std::string CompressString(std::string_view text);
  static std::string DecompressString(std::string_view compressedText);  // fails on a damaged one
};
