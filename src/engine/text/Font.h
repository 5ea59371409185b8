// The fonts that content/settings.json names. Each is a list of files, for no file knows all scripts.
#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct FT_FaceRec_;
struct hb_font_t;

// One file. All its measures are parts of the size in which it is shown.
class FontFile {
 public:
  explicit FontFile(const std::filesystem::path& path);  // fails if it can't be read
  FontFile(const FontFile&) = delete;
  ~FontFile();
  bool Has(char32_t letter) const;

  int number;  // each file has its own
  FT_FaceRec_* face = nullptr;
  hb_font_t* shaper = nullptr;
  float unit = 0;  // what one of the file's own units is
  float capHeight = 0;
};

class Font {
 public:
  explicit Font(const std::vector<std::string>& files, float lineHeight = 1.2f);  // those missing are logged
  static const Font& Named(std::string_view name);  // an unknown name is logged once and gets the first font

  // The first that has it, then the device's own font, else the first of all; none without files.
  const FontFile* FileFor(char32_t letter) const;
  float LineHeight() const { return lineHeight; }
  float CapHeight() const { return files.empty() ? 0 : files[0]->capHeight; }

 private:
  std::vector<std::shared_ptr<FontFile>> files;
  float lineHeight;
};
