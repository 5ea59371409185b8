/*
 * Finds a font file for each letter and holds what FreeType and HarfBuzz need to measure and draw
 * it. Font::Named makes a Font from the settings at its first use and then gives the same one;
 * fonts that list the same file share one FontFile. The caches have no lock, so these calls belong
 * on one thread.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H
#include <hb-ft.h>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/data/Folders.h"

struct FontSettings {
  std::vector<std::string> Files;
  float LineHeight = 1.2f;
};
DESCRIBE(FontSettings, Files, LineHeight)

static FT_Library Library() {
  // Never freed, so it is still there when the static maps of fonts close their faces at the end
  // of the program.
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

FontFile::FontFile(const std::filesystem::path& path) {
  static int count = 0;
  // Numbers aren't used again. GlyphPages builds its keys from them, so two files must not have
  // the same one.
  number = count++;
  if (FT_New_Face(Library(), path.c_str(), 0, &face))
    throw std::runtime_error("can't read the font " + path.stem().string());
  // With 1000 units to the em a unit is 0.001, and capitals 700 units high get a capHeight of 0.7.
  unit = 1.0f / float(face->units_per_EM);
  auto* more = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
  capHeight = more && more->sCapHeight > 0 ? float(more->sCapHeight) * unit : 0.7f;
  hb_face_t* tables = hb_ft_face_create_referenced(face);
  shaper = hb_font_create(tables);  // measures in the file's own units, whatever size letters are drawn in
  // The font keeps its own reference to the tables, and they keep one to the face.
  hb_face_destroy(tables);
}
FontFile::~FontFile() {
  hb_font_destroy(shaper);
  FT_Done_Face(face);
}
bool FontFile::Has(char32_t letter) const { return FT_Get_Char_Index(face, letter) != 0; }

static std::shared_ptr<FontFile> OpenFile(const std::string& name) {  // once, however many fonts use it
  static std::map<std::string, std::shared_ptr<FontFile>> known;
  auto& file = known[name];
  // If this throws, the entry stays empty, and the next font that names the file tries again.
  if (!file) file = std::make_shared<FontFile>(ContentFolder() / "fonts" / (name + ".woff"));
  return file;
}

// Players can be called anything. What no file of the game has is in one of the device's, which is large: it is opened
// when the first such letter comes.
static const FontFile* FileOfDevice() {
  // A failure is remembered as null, so it is logged once and the file isn't tried again for each
  // letter.
  static const std::unique_ptr<FontFile> file = [] {
    std::unique_ptr<FontFile> opened;
    try {
      opened = std::make_unique<FontFile>(Settings<std::string>("fontOfDevice"));
    } catch (const std::exception& e) {
      Log::Warning("Font: {0}", e.what());
    }
    return opened;
  }();
  return file.get();
}

Font::Font(const std::vector<std::string>& names, float lineHeight) : lineHeight(lineHeight) {
  for (auto& name : names) {
    try {
      files.push_back(OpenFile(name));
    } catch (const std::exception& e) {
      Log::Error("Font: {0}", e.what());
    }
  }
}

const Font& Font::Named(std::string_view name) {
  static const auto settings = Settings<OrderedMap<std::string, FontSettings>>("fonts");
  // A map leaves its entries in place when others are added, so the references given out stay
  // valid.
  static std::map<std::string, Font, std::less<>> known;
  auto at = known.find(name);
  if (at != known.end()) return at->second;

  auto* wanted = settings.Find(std::string(name));
  if (!wanted) {
    Log::Error("Font: content/settings.json has no font {0}", name);
    // Returns in its first round, with a copy of the first font kept under the unknown name.
    // Without any fonts in the settings it falls through to a Font without files.
    for (auto& [first, its] : settings) return known.emplace(name, Named(first)).first->second;
  }
  return known.emplace(name, wanted ? Font(wanted->Files, wanted->LineHeight) : Font({})).first->second;
}

const FontFile* Font::FileFor(char32_t letter) const {
  for (auto& file : files)
    if (file->Has(letter)) return file.get();
  if (files.empty()) return nullptr;
  auto* device = FileOfDevice();
  return device && device->Has(letter) ? device : files[0].get();
}
